import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { AuthenticationStore } from "@/gateway/AuthenticationStore";
import { Link } from "@/router/Link";
import { useLocation } from "@/router/RouterProvider";
import { Routes } from "@/router/Routes";
import { redirectTarget } from "@/router/redirectTarget";
import { useDocumentTitle } from "@/uikit/hooks/useDocumentTitle";
import { onDemand } from "@/uikit/util/onDemand";
import { finishLogin } from "./finishLogin";
import { LoginForm } from "./LoginForm";

const HandoffLogin = onDemand(() => import("./HandoffLogin"), { throwsOnFailure: true });
const MfaScreen = onDemand(() => import("./MfaScreen"), { throwsOnFailure: true });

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
