import { reaction } from "mobx";
import { applyAppBadge } from "@/core/shell/appBadge";
import { setDocumentTitleCounts } from "@/core/window/documentTitle";
import { GatewayConnectionStore } from "@/gateway/GatewayConnectionStore";
import { NotificationStore } from "@/notifications/NotificationStore";
import { GuildReadStateStore } from "@/stores/readStates/GuildReadStateStore";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";

/** Puts mentions and friend requests that wait on the window's title and the program's icon. */
export function followUnread(): void {
  reaction(
    () => {
      const count = GuildReadStateStore.getTotalMentionCount() + RelationshipStore.incomingRequests.length;
      const hasUnread = NotificationStore.unreadMessageBadgeEnabled && GuildReadStateStore.hasAnyUnread;
      // Readiness counts as a change: the icon may still have a badge from a push, or from before a reload.
      return [count, hasUnread, GatewayConnectionStore.isReady] as const;
    },
    ([mentionCount, hasUnread]) => {
      setDocumentTitleCounts({ mentionCount, hasUnread });
      void applyAppBadge(mentionCount || (hasUnread ? "dot" : 0));
    },
    { equals: (one, other) => one.every((value, index) => value === other[index]), fireImmediately: true },
  );
}
