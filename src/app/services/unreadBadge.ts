import { reaction } from "mobx";
import { applyAppBadge } from "@/core/shell/appBadge";
import { setDocumentTitleCounts } from "@/core/window/documentTitle";
import { GatewayConnectionStore } from "@/gateway/GatewayConnectionStore";
import { NotificationStore } from "@/notifications/NotificationStore";
import { GuildReadStateStore } from "@/stores/readStates/GuildReadStateStore";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";

/** Shows the number of mentions and friend requests in the window's title and on the app's icon. */
export function followUnread(): void {
  reaction(
    () => {
      const count = GuildReadStateStore.getTotalMentionCount() + RelationshipStore.incomingRequests.length;
      const hasUnread = NotificationStore.unreadMessageBadgeEnabled && GuildReadStateStore.hasAnyUnread;
      // With `isReady`, this also runs after the start: the icon may still have a badge from a push or before a reload.
      return [count, hasUnread, GatewayConnectionStore.isReady] as const;
    },
    ([mentionCount, hasUnread]) => {
      setDocumentTitleCounts({ mentionCount, hasUnread });
      void applyAppBadge(mentionCount || (hasUnread ? "dot" : 0));
    },
    { equals: (one, other) => one.every((value, index) => value === other[index]), fireImmediately: true },
  );
}
