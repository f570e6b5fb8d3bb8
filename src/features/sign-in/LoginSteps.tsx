import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { getRedirectPath } from "@/router/getRedirectPath";
import { Link } from "@/router/Link";
import { useLocation } from "@/router/RouterProvider";
import { Routes } from "@/router/Routes";
import { onDemand } from "@/uikit/util/onDemand";
import { LoginForm } from "./LoginForm";

const HandoffLogin = onDemand(() => import("./handoff/HandoffLogin"), { throwsOnFailure: true });

interface LoginStepsProps {
  registerPath: string;
  /** The server accepts this invite with the sign-in. */
  inviteCode?: string;
  showTitle?: boolean;
  /** The path to open after signing in. Overrides the `redirect_to` of the address. */
  returnPath?: string;
}

/** The sign-in form, set up from the parameters of the address. It can also sign in another program. */
export const LoginSteps = observer(function LoginSteps({ registerPath, returnPath, ...form }: LoginStepsProps) {
  const { searchParams } = useLocation();
  const redirectTo = returnPath ?? searchParams.get("redirect_to");
  const redirectPath = getRedirectPath(redirectTo);
  const initialEmail = searchParams.get("email") ?? undefined;
  const registerLink = (
    <Link to={registerPath} search={{ redirect_to: redirectTo || undefined }}>
      <Trans>Register</Trans>
    </Link>
  );

  if (Routes.isHandoff(searchParams)) return <HandoffLogin registerLink={registerLink} initialEmail={initialEmail} />;
  return <LoginForm {...form} redirectPath={redirectPath} initialEmail={initialEmail} registerLink={registerLink} />;
});
