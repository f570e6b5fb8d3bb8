import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { lazy } from "react";
import { AuthenticationStore } from "@/gateway/AuthenticationStore";
import { Link } from "@/router/Link";
import { useLocation } from "@/router/RouterProvider";
import { Routes } from "@/router/Routes";
import { redirectTarget } from "@/router/redirectTarget";
import { useDocumentTitle } from "@/uikit/hooks/useDocumentTitle";
import { finishLogin } from "./finishLogin";
import { LoginForm } from "./LoginForm";

const HandoffLogin = lazy(() => import("./HandoffLogin").then((file) => ({ default: file.HandoffLogin })));
const MfaScreen = lazy(() => import("./MfaScreen").then((file) => ({ default: file.MfaScreen })));

export const LoginPage = observer(function LoginPage() {
  useDocumentTitle(t`Log in`);
  const { searchParams } = useLocation();
  const wanted = searchParams.get("redirect_to");
  const redirectPath = redirectTarget(wanted);

  const initialEmail = searchParams.get("email") ?? undefined;
  const registerLink = (
    <Link to={Routes.REGISTER} search={{ redirect_to: wanted || undefined }}>
      <Trans>Register</Trans>
    </Link>
  );

  if (Routes.isHandoff(searchParams)) return <HandoffLogin registerLink={registerLink} initialEmail={initialEmail} />;
  const { currentMfaTicket: ticket, availableMfaMethods: methods } = AuthenticationStore;
  if (ticket && methods) {
    return (
      <MfaScreen
        challenge={{ ticket, ...methods }}
        onSuccess={(session) => finishLogin(session, redirectPath)}
        onCancel={() => AuthenticationStore.handleMfaTicketClear()}
      />
    );
  }
  return <LoginForm redirectPath={redirectPath} initialEmail={initialEmail} registerLink={registerLink} />;
});
