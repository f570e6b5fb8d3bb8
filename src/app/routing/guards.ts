import { AuthenticationStore } from "@/gateway/AuthenticationStore";
import { RedirectError, type RouteGuard } from "@/router/Router";
import { Routes } from "@/router/Routes";

/** Redirects signed-out users to the sign-in page, and back afterwards. */
export const requireSession: RouteGuard = ({ url }) =>
  AuthenticationStore.isAuthenticated ? undefined : new RedirectError(Routes.login(url.pathname + url.search));

/** Runs the wrapped guard only for signed-in users. */
export const redirectIfAuthenticated =
  (guard: RouteGuard): RouteGuard =>
  (context) =>
    AuthenticationStore.isAuthenticated ? guard(context) : undefined;
