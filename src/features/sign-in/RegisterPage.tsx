import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { getRedirectPath } from "@/router/getRedirectPath";
import { Link } from "@/router/Link";
import { useLocation } from "@/router/RouterProvider";
import { Routes } from "@/router/Routes";
import { useDocumentTitle } from "@/uikit/hooks/useDocumentTitle";
import styles from "./AuthForm.module.css";
import { RegisterForm } from "./register/RegisterForm";

export const RegisterPage = observer(function RegisterPage() {
  useDocumentTitle(t`Register`);
  const redirectTo = useLocation().searchParams.get("redirect_to");

  return (
    <>
      <h1 className={styles.title}>
        <Trans>Create an account</Trans>
      </h1>
      <RegisterForm submitLabel={<Trans>Create account</Trans>} redirectPath={getRedirectPath(redirectTo)} />
      <p className={styles.footer}>
        <Trans>Already have an account?</Trans>{" "}
        <Link to={Routes.LOGIN} search={{ redirect_to: redirectTo || undefined }}>
          <Trans>Log in</Trans>
        </Link>
      </p>
    </>
  );
});
