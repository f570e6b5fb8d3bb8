import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { HttpClient } from "@/core/http/HttpClient";
import { Logger } from "@/core/util/Logger";
import { Button } from "@/uikit/buttons/Button";

const log = new Logger("SudoVerification");

interface SudoSmsSenderProps {
  onSent: () => void;
  onProblem: (problem: string | undefined) => void;
}

/** Has the platform send a code to the account's phone. */
export const SudoSmsSender = observer(function SudoSmsSender({ onSent, onProblem }: SudoSmsSenderProps) {
  const [state, setState] = useState<"idle" | "sending" | "sent">("idle");

  async function handleClick() {
    setState("sending");
    onProblem(undefined);
    try {
      await HttpClient.post("/users/@me/sudo/mfa/sms/send");
      setState("sent");
      onSent();
    } catch (error) {
      log.error("Failed to send SMS code", error);
      setState("idle");
      onProblem(t`Failed to send SMS code. Please try again.`);
    }
  }

  return (
    <Button
      small
      fitContainer
      variant={state === "sent" ? "secondary" : "primary"}
      submitting={state === "sending"}
      onClick={() => void handleClick()}
    >
      {state === "sent" ? <Trans>Code sent</Trans> : <Trans>Send SMS Code</Trans>}
    </Button>
  );
});
