import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { Link } from "@/router/Link";
import { useLocation } from "@/router/RouterProvider";
import { Routes } from "@/router/Routes";
import { redirectTarget } from "@/router/redirectTarget";
import { onDemand } from "@/uikit/util/onDemand";
import { LoginForm } from "./LoginForm";

const HandoffLogin = onDemand(() => import("./handoff/HandoffLogin"), { throwsOnFailure: true });

interface LoginStepsProps {
  registerPath: string;
  /** The server accepts this invite with the sign-in. */
  inviteCode?: string;
  showTitle?: boolean;
  /** Where to go afterwards, in place of the address's `redirect_to`. */
  returnPath?: string;
}

/** The sign-in form as the address wants it, also for another program. */
export const LoginSteps = observer(function LoginSteps({ registerPath, returnPath, ...form }: LoginStepsProps) {
  const { searchParams } = useLocation();
  const wanted = returnPath ?? searchParams.get("redirect_to");
  const redirectPath = redirectTarget(wanted);
  const initialEmail = searchParams.get("email") ?? undefined;
  const registerLink = (
    <Link to={registerPath} search={{ redirect_to: wanted || undefined }}>
      <Trans>Register</Trans>
    </Link>
  );

  if (Routes.isHandoff(searchParams)) return <HandoffLogin registerLink={registerLink} initialEmail={initialEmail} />;
  return <LoginForm {...form} redirectPath={redirectPath} initialEmail={initialEmail} registerLink={registerLink} />;
});
