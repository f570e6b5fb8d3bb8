import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { getRedirectPath } from "@/router/getRedirectPath";
import { Link } from "@/router/Link";
import { useLocation } from "@/router/RouterProvider";
import { Routes } from "@/router/Routes";
import styles from "../AuthForm.module.css";
import { LoginSteps } from "../LoginSteps";
import { RegisterForm } from "../register/RegisterForm";
import { DesktopDeepLinkPrompt } from "./DesktopDeepLinkPrompt";
import ownStyles from "./Landing.module.css";
import type { LandingKind } from "./openLinkDialog";

const PATHS = {
  invite: [Routes.inviteRegister, Routes.inviteLogin],
  gift: [Routes.giftRegister, Routes.giftLogin],
  theme: [Routes.themeRegister, Routes.themeLogin],
} as const;

interface LandingProps {
  kind: LandingKind;
  code: string;
  isLogin: boolean;
  header: ReactNode;
  submitLabel: string;
  /** Shown above the consent checkbox. */
  registerNote?: string;
  /** Shown instead of the forms. */
  children?: ReactNode;
}

/** The page of an invite, gift or theme link: what it offers, with the form to sign in or register below. */
export const Landing = observer(function Landing({
  kind,
  code,
  isLogin,
  header,
  submitLabel,
  registerNote,
  children,
}: LandingProps) {
  const redirectTo = useLocation().searchParams.get("redirect_to");
  const [registerPath, loginPath] = PATHS[kind].map((toPath) => toPath(code)) as [string, string];
  const inviteCode = kind === "invite" ? code : undefined;

  return (
    <>
      <DesktopDeepLinkPrompt path={isLogin ? loginPath : registerPath} />
      <div className={ownStyles.header}>{header}</div>
      {children ||
        (isLogin ? (
          <LoginSteps registerPath={registerPath} inviteCode={inviteCode} showTitle={false} />
        ) : (
          <>
            <RegisterForm
              isShort
              submitLabel={submitLabel}
              redirectPath={getRedirectPath(redirectTo)}
              inviteCode={inviteCode}
            >
              {registerNote && <p className={ownStyles.note}>{registerNote}</p>}
            </RegisterForm>
            <p className={styles.footer}>
              <Trans>Already have an account?</Trans>{" "}
              <Link to={loginPath} search={{ redirect_to: redirectTo || undefined }}>
                <Trans>Log in</Trans>
              </Link>
            </p>
          </>
        ))}
    </>
  );
});
