import { when } from "mobx";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import type { DesktopBridge } from "@/core/shell/DesktopBridge";
import { Logger } from "@/core/util/Logger";
import { AuthenticationStore } from "@/gateway/AuthenticationStore";
import { GatewayConnectionStore } from "@/gateway/GatewayConnectionStore";
import { toAppPath } from "@/router/getRedirectPath";
import { type DeepLinkTarget, parseDeepLink } from "@/router/parseDeepLink";
import { transitionTo } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";

const log = new Logger("DeepLink");

function getLandingPath(target: DeepLinkTarget): string {
  if (target.type === "user") return Routes.LOGIN;
  const { type, code, preferLogin } = target;
  if (type === "invite") return preferLogin ? Routes.inviteLogin(code) : Routes.inviteRegister(code);
  return preferLogin ? Routes.giftLogin(code) : Routes.giftRegister(code);
}

async function handleDeepLink(text: string | null | undefined): Promise<void> {
  const target = parseDeepLink(text ?? "");
  if (!target) return;
  await RuntimeConfigStore.waitForInit();
  if (target.type === "gift" && RuntimeConfigStore.isSelfHosted()) return;
  await when(() => GatewayConnectionStore.isReady || !AuthenticationStore.isAuthenticated);
  if (!AuthenticationStore.isAuthenticated) return transitionTo(getLandingPath(target));
  // Imported only here, because the dialogs' code is part of the signed-in app.
  const { openDeepLink } = await import("@/open/links");
  transitionTo(Routes.ME);
  await openDeepLink(target);
}

async function openPage(path: string): Promise<void> {
  if (AuthenticationStore.isAuthenticated) (await import("@/uikit/modals/closeAllOverlays")).closeAllOverlays();
  transitionTo(path);
}

/** Follows the link that the desktop shell was started with, later links, and pages that a browser asks it to open. */
export function followDeepLinks(bridge: DesktopBridge): void {
  // The link stays out of the log: a gift's code is worth money.
  const logFailure = (error: unknown) => log.error("Failed to handle a deep link", error);
  bridge.getInitialDeepLink?.().then(handleDeepLink).catch(logFailure);
  bridge.onDeepLink?.((url) => void handleDeepLink(url).catch(logFailure));
  bridge.onRpcNavigate?.((url) => {
    const path = toAppPath(url);
    if (path) void openPage(path).catch(logFailure);
  });
}
