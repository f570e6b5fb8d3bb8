import { SessionManager } from "@/gateway/SessionManager";
import { appHistory } from "@/router/history";
import { Router } from "@/router/Router";
import { RouterSync } from "@/router/RouterSync";
import { routes } from "./routes";

// The first route's guards need the session.
SessionManager.initialize();

export const router = new Router({ routes, history: appHistory, notFoundRouteId: "__notFound" });
RouterSync.initialize(router);
