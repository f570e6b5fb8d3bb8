import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { Routes } from "@/router/Routes";
import { useDocumentTitle } from "@/uikit/hooks/useDocumentTitle";
import { LoginSteps } from "./LoginSteps";

export const LoginPage = observer(function LoginPage() {
  useDocumentTitle(t`Log in`);
  return <LoginSteps registerPath={Routes.REGISTER} />;
});
