import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { openClaimAccountModal } from "@/open/account";
import { Button } from "../buttons/Button";
import { WarningAlert } from "./WarningAlert";

export const UnclaimedAccountAlert = observer(function UnclaimedAccountAlert() {
  return (
    <WarningAlert
      title={t`Unclaimed Account`}
      actions={
        <Button small fitContent onClick={() => void openClaimAccountModal()}>
          <Trans>Claim Account</Trans>
        </Button>
      }
    >
      <Trans>
        Your account is not yet claimed. Without an email and password, you won't be able to sign in from other devices
        and you could lose access to your account. Claim your account now to secure it.
      </Trans>
    </WarningAlert>
  );
});
