import { Logger } from "@/core/util/Logger";
import type { Id } from "@/core/wire/common";
import { UserStore } from "@/stores/users/UserStore";
import { closeNotificationHandles, closeNotifications, type NotificationHandle } from "./displayNotification";

const MAX_PER_CHANNEL = 5;

const log = new Logger("Notification");
const logFailure = (error: unknown) => log.warn("Failed to close notifications", error);

/** Contains promises, so that a notification can be closed even if it isn't shown yet. */
const shownByChannel = new Map<Id, Promise<NotificationHandle>[]>();

/** Closes a channel's notifications when the channel is read, and the oldest ones if there are too many. */
export const ChannelNotificationTracker = {
  track(channelId: Id, handle: Promise<NotificationHandle>): void {
    const shown = [...(shownByChannel.get(channelId) ?? []), handle];
    shownByChannel.set(channelId, shown.slice(-MAX_PER_CHANNEL));
    closeNotificationHandles(shown.slice(0, -MAX_PER_CHANNEL)).catch(logFailure);
  },

  clearChannel(channelId: Id): void {
    const shown = shownByChannel.get(channelId) ?? [];
    const reader = UserStore.currentUserId;
    shownByChannel.delete(channelId);
    Promise.all([
      closeNotificationHandles(shown),
      closeNotifications(({ userId = reader, url = "" }) => userId === reader && url.includes(`/${channelId}/`)),
    ]).catch(logFailure);
  },
};
