import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useLocation } from "@/router/RouterProvider";
import { Routes } from "@/router/Routes";
import { useDocumentTitle } from "@/uikit/hooks/useDocumentTitle";
import { onDemand } from "@/uikit/util/onDemand";
import { LoginSteps } from "./LoginSteps";

const AccountClosed = onDemand(() => import("./AccountClosed"));

export const LoginPage = observer(function LoginPage() {
  useDocumentTitle(t`Log in`);
  const closed = useLocation().searchParams.get("closed");
  if (closed) return <AccountClosed isDeleted={closed === "delete"} />;
  return <LoginSteps registerPath={Routes.REGISTER} />;
});
