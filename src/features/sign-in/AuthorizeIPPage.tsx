import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { Link } from "@/router/Link";
import { Routes } from "@/router/Routes";
import { useDocumentTitle } from "@/uikit/hooks/useDocumentTitle";
import { LinkResultPage } from "./LinkResultPage";

/** Confirms a login from a new IP address. The login itself continues on the page where it was started. */
export const AuthorizeIPPage = observer(function AuthorizeIPPage() {
  useDocumentTitle(t`Authorize IP`);
  const title = <Trans>Authorization failed</Trans>;
  const links = (
    <Link to={Routes.LOGIN}>
      <Trans>Go to login</Trans>
    </Link>
  );

  return (
    <LinkResultPage
      url="/auth/authorize-ip"
      success={{
        title: <Trans>IP address authorized</Trans>,
        text: <Trans>Your IP address has been successfully authorized.</Trans>,
      }}
      expired={{
        title,
        text: <Trans>Link expired. Your IP address was likely already authorized.</Trans>,
        links,
      }}
      failure={{
        title,
        text: <Trans>An unexpected server error occurred. Please try reloading the page or logging in again.</Trans>,
        links,
      }}
    />
  );
});
