import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { Link } from "@/router/Link";
import { Routes } from "@/router/Routes";
import { useDocumentTitle } from "@/uikit/hooks/useDocumentTitle";
import { LinkResultPage } from "./LinkResultPage";

export const VerifyEmailPage = observer(function VerifyEmailPage() {
  useDocumentTitle(t`Verify Email`);
  const title = <Trans>Verification failed</Trans>;
  const loginLink = (
    <Link to={Routes.LOGIN}>
      <Trans>Go to login</Trans>
    </Link>
  );
  const links = (
    <>
      {loginLink}
      <Link to={Routes.REGISTER}>
        <Trans>Create new account</Trans>
      </Link>
    </>
  );

  return (
    <LinkResultPage
      url="/auth/verify"
      success={{
        title: <Trans>Email verified successfully</Trans>,
        text: <Trans>Your email has been verified. You can now log in to your account.</Trans>,
        links: loginLink,
      }}
      expired={{ title, text: <Trans>Link expired. Your email was likely already verified.</Trans>, links }}
      failure={{
        title,
        text: (
          <Trans>
            An unexpected server error occurred. Please try reloading the page or requesting a new verification email.
          </Trans>
        ),
        links,
      }}
    />
  );
});
