import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useEffect } from "react";
import { AuthService } from "@/gateway/AuthService";
import { SessionManager } from "@/gateway/SessionManager";
import { useLocation } from "@/router/RouterProvider";
import { Routes } from "@/router/Routes";
import { useDocumentTitle } from "@/uikit/hooks/useDocumentTitle";
import { LoginSteps } from "../LoginSteps";
import { ConsentSteps } from "./ConsentSteps";

const ACCOUNTS_HASH = "#accounts";

/** The page of an application's authorization link. */
export const OAuthAuthorizePage = observer(function OAuthAuthorizePage() {
  useDocumentTitle(t`Authorize Application`);
  const { pathname, search, hash } = useLocation();
  const path = pathname + search;
  useEffect(() => AuthService.ensureSessionStarted(), []);

  if (hash === ACCOUNTS_HASH) return <LoginSteps registerPath={Routes.REGISTER} returnPath={path} />;
  return <ConsentSteps key={`${SessionManager.userId} ${path}`} path={path} switchAccountPath={path + ACCOUNTS_HASH} />;
});
