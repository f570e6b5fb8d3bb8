import { plural, t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import { registerPasskey } from "@/core/api/askForPasskey";
import { arePasskeysSupported, isPasskeyDismissal } from "@/core/api/passkeys";
import { FetchedList } from "@/core/http/FetchedList";
import { isPrimaryWebHost } from "@/core/instance/PublicEnv";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { rememberAccount } from "@/core/window/currentUserId";
import { SessionManager } from "@/gateway/SessionManager";
import { Button } from "@/uikit/buttons/Button";
import { toastFailure } from "@/uikit/forms/toastFailure";
import { useBusyButton } from "@/uikit/hooks/useBusy";
import { ModalStore } from "@/uikit/modals/ModalStore";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import { SecurityGroup } from "../SecurityGroup";
import { SecurityRow } from "../SecurityRow";
import {
  getWebAuthnRegistrationOptions,
  listWebAuthnCredentials,
  registerWebAuthnCredential,
} from "../securityRequests";
import { PasskeyListItem } from "./PasskeyListItem";
import { PasskeyNameModal } from "./PasskeyNameModal";

const MAX_PASSKEYS = 10;

async function addPasskey(reload: () => Promise<void>) {
  if (!arePasskeysSupported()) return void ToastStore.error(t`Passkeys are not supported on this device.`);
  const asking = SessionManager.instance!;
  try {
    const options = await getWebAuthnRegistrationOptions();
    const isSameAccount = rememberAccount();
    const response = await registerPasskey(options, asking);
    if (!isSameAccount()) return;
    const register = (name: string) => registerWebAuthnCredential(response, options.challenge, name).then(reload);
    ModalStore.push(<PasskeyNameModal onSubmit={register} />);
  } catch (error) {
    if (!isPasskeyDismissal(error)) toastFailure(error, t`Failed to add passkey`);
  }
}

export const PasskeysGroup = observer(function PasskeysGroup() {
  const [passkeys] = useState(() => new FetchedList(listWebAuthnCredentials));
  useEffect(() => void passkeys.load(), [passkeys]);
  const reload = () => passkeys.refresh();
  const add = useBusyButton(() => addPasskey(reload));
  const { items, status } = passkeys;
  const isLocked = isPrimaryWebHost();

  function describeCount() {
    if (status === "error") return t`Failed to load passkeys`;
    if (status !== "success" && items.length === 0) return t`Loading...`;
    return plural(items.length, {
      0: "No passkeys registered",
      one: "# passkey registered (max 10)",
      other: "# passkeys registered (max 10)",
    });
  }

  const addButton = (
    <Button small disabled={isLocked || status === "pending" || items.length >= MAX_PASSKEYS} {...add}>
      <Trans>Add Passkey</Trans>
    </Button>
  );

  return (
    <SecurityGroup
      title={t`Passkeys`}
      description={
        isLocked
          ? t`Existing passkeys still run through the legacy bridge while passkey sign-in finishes moving to ${{ host: location.hostname }}.`
          : t`Use passkeys for passwordless sign-in and two-factor authentication`
      }
    >
      <SecurityRow label={t`Registered Passkeys`} description={describeCount()}>
        {status === "error" && (
          <Button small variant="secondary" onClick={() => void reload()}>
            <Trans>Retry</Trans>
          </Button>
        )}
        {RuntimeConfigStore.isHome() &&
          (isLocked ? (
            <Tooltip
              text={t`Passkey setup temporarily stays on the legacy bridge while the domain migration finishes.`}
            >
              <span>{addButton}</span>
            </Tooltip>
          ) : (
            addButton
          ))}
      </SecurityRow>
      {items.map((passkey) => (
        <PasskeyListItem key={passkey.id} passkey={passkey} onChanged={reload} />
      ))}
    </SecurityGroup>
  );
});
