import { t } from "@lingui/core/macro";
import { when } from "mobx";
import { Logger } from "@/core/util/Logger";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { AccountManager } from "@/gateway/AccountManager";
import { GatewayConnectionStore } from "@/gateway/GatewayConnectionStore";
import { navigateWithBackStack } from "@/router/navigateWithBackStack";
import { transitionTo } from "@/router/RouterUtils";
import { toAppPath } from "@/router/redirectTarget";
import { confirmLeavingFiles } from "@/stores/messages/sending/confirmLeavingFiles";
import type { NavigationRequest } from "@/stores/notifications/system/navigationRequests";
import { leaveDialogs } from "@/uikit/modals/leaveDialogs";
import { ToastStore } from "@/uikit/toasts/ToastStore";

/** Opens what a notification is about, in the account that it was addressed to. */
export async function handleNotificationNavigation({ url, targetUserId }: NavigationRequest): Promise<void> {
  const path = toAppPath(url);
  if (!path) return;
  if (targetUserId && targetUserId !== AccountManager.currentUserId) {
    return confirmLeavingFiles(async () => {
      try {
        await AccountManager.switchToAccount(targetUserId);
      } catch (error) {
        new Logger("Notification").warn("Failed to switch to a notification's account", error);
        ToastStore.error(t`That notification is for an account that could not be opened.`);
        return;
      }
      await open(path);
    });
  }
  await open(path);
}

async function open(path: string): Promise<void> {
  await when(() => GatewayConnectionStore.isReady);
  leaveDialogs();
  if (MobileLayoutStore.enabled) navigateWithBackStack(path, true);
  else transitionTo(path);
}
