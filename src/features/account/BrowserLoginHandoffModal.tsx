import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import type { RuntimeConfigSnapshot } from "@/core/instance/RuntimeConfigStore";
import type { SessionAccount } from "@/gateway/DeviceAccounts";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import { InstanceForm } from "./InstanceForm";
import { LoginCodeForm } from "./LoginCodeForm";

interface BrowserLoginHandoffModalProps {
  /** The account that has to sign in again. The sign-in page is that of the account's instance. */
  account?: SessionAccount;
  /** The e-mail address to prefill. */
  email?: string;
  /** The path to open once the account is signed in. */
  path?: string;
}

/** Adds an account: the user signs in through the browser, which then shows a code to enter in this dialog. */
export const BrowserLoginHandoffModal = observer(function BrowserLoginHandoffModal({
  account,
  email = account?.userData?.email,
  path,
}: BrowserLoginHandoffModalProps) {
  const [instance, setInstance] = useState<RuntimeConfigSnapshot | undefined>(account?.instance);
  const [isChoosing, setIsChoosing] = useState(false);

  return (
    <ModalRoot size="small" centered>
      <ModalHeader title={isChoosing ? t`Custom instance` : t`Add account`} />
      {isChoosing ? (
        <InstanceForm
          onBack={() => setIsChoosing(false)}
          onChosen={(chosen) => {
            setInstance(chosen);
            setIsChoosing(false);
          }}
        />
      ) : (
        <LoginCodeForm
          instance={instance}
          email={email}
          path={path}
          onChooseInstance={account ? undefined : () => setIsChoosing(true)}
          onClearInstance={account ? undefined : () => setInstance(undefined)}
        />
      )}
    </ModalRoot>
  );
});
