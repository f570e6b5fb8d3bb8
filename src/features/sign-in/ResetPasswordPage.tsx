import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { useEffect } from "react";
import { Link } from "@/router/Link";
import { replaceWith } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";
import { useDocumentTitle } from "@/uikit/hooks/useDocumentTitle";
import styles from "./AuthForm.module.css";
import { NewPasswordForm } from "./NewPasswordForm";
import { useHashParam } from "./useHashParam";

export const ResetPasswordPage = observer(function ResetPasswordPage() {
  useDocumentTitle(t`Reset password`);
  const token = useHashParam("token");

  useEffect(() => {
    if (!token) replaceWith(Routes.FORGOT_PASSWORD);
  }, [token]);

  return (
    token && (
      <NewPasswordForm
        token={token}
        url="/auth/reset"
        title={<Trans>Set new password</Trans>}
        text={<Trans>Enter your new password below to complete the reset process.</Trans>}
        submitLabel={<Trans>Reset password</Trans>}
      >
        <p className={styles.footer}>
          <Link to={Routes.FORGOT_PASSWORD}>
            <Trans>Send reset link</Trans>
          </Link>
        </p>
      </NewPasswordForm>
    )
  );
});
