import { t } from "@lingui/core/macro";
import { useState } from "react";
import { Logger } from "@/core/util/Logger";
import { AuthService } from "@/gateway/AuthService";
import { SessionExpiredError } from "@/gateway/SessionExpiredError";
import { describeInOneLine } from "../describeAuthError";
import type { Session } from "../loginRequests";

const log = new Logger("DesktopHandoff");

export type Handoff =
  { step: "idle" } | { step: "generating" } | { step: "displaying"; code: string } | { step: "error"; error: string };

/** Turns a session into a code to enter in the "Add account" dialog. It doesn't sign the user in on this page. */
export function useDesktopHandoff() {
  const [handoff, setHandoff] = useState<Handoff>({ step: "idle" });
  const [getSession, setGetSession] = useState<() => Promise<Session>>();

  async function start(getSession: () => Promise<Session>) {
    setGetSession(() => getSession);
    setHandoff({ step: "generating" });
    try {
      const code = await AuthService.createHandoffCode(await getSession());
      setHandoff({ step: "displaying", code });
    } catch (error) {
      log.error("Failed to generate handoff code", error);
      const isExpired = error instanceof SessionExpiredError;
      setHandoff({
        step: "error",
        error: isExpired ? t`Session expired. Please log in again.` : describeInOneLine(error),
      });
    }
  }

  return {
    handoff,
    start,
    retry: () => getSession && void start(getSession),
    reset: () => setHandoff({ step: "idle" }),
  };
}
