import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { useEffect } from "react";
import { replaceWith } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";
import { useDocumentTitle } from "@/uikit/hooks/useDocumentTitle";
import { NewPasswordForm } from "./NewPasswordForm";
import { useHashParam } from "./useHashParam";

export const EmailRevertPage = observer(function EmailRevertPage() {
  useDocumentTitle(t`Secure your account`);
  const token = useHashParam("token");

  useEffect(() => {
    if (!token) replaceWith(Routes.LOGIN);
  }, [token]);

  return (
    token && (
      <NewPasswordForm
        token={token}
        url="/auth/email-revert"
        title={<Trans>Secure your account</Trans>}
        text={
          <Trans>
            We'll restore your previous email, sign out old sessions, remove phone numbers, disable MFA, and secure your
            account with a new password.
          </Trans>
        }
        submitLabel={<Trans>Restore account</Trans>}
      />
    )
  );
});
