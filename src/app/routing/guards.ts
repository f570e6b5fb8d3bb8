import { AuthenticationStore } from "@/gateway/AuthenticationStore";
import { RedirectError, type RouteGuard } from "@/router/Router";
import { Routes } from "@/router/Routes";

/** Visitors who aren't signed in do that first, and come back afterwards. */
export const requireSession: RouteGuard = ({ url }) =>
  AuthenticationStore.isAuthenticated ? undefined : new RedirectError(Routes.login(url.pathname + url.search));

/** Sign-in pages are not for people who are signed in: the wrapped guard says where they go. */
export const redirectIfAuthenticated =
  (guard: RouteGuard): RouteGuard =>
  (context) =>
    AuthenticationStore.isAuthenticated ? guard(context) : undefined;
