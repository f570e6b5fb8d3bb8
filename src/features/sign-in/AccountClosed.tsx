import { t } from "@lingui/core/macro";
import { CheckIcon } from "@phosphor-icons/react/dist/csr/Check";
import { observer } from "mobx-react-lite";
import { Link } from "@/router/Link";
import { Routes } from "@/router/Routes";
import { AuthStatus } from "./AuthStatus";

/** Confirms that the account was disabled or deleted. Shown on the page that loads after the sign-out. */
export const AccountClosed = observer(function AccountClosed({ isDeleted }: { isDeleted: boolean }) {
  return (
    <AuthStatus
      icon={<CheckIcon weight="bold" />}
      title={isDeleted ? t`Account scheduled for deletion` : t`Account disabled`}
      text={
        isDeleted
          ? t`Your account will be permanently deleted in 14 days. To cancel the deletion, log in before then.`
          : t`You can re-enable your account at any time by logging in again.`
      }
    >
      <Link to={Routes.LOGIN}>{t`Return to login`}</Link>
    </AuthStatus>
  );
});
