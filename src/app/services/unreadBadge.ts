import { reaction } from "mobx";
import { applyAppBadge } from "@/core/shell/appBadge";
import { setDocumentTitleCounts } from "@/core/window/documentTitle";
import { NotificationStore } from "@/stores/notifications/NotificationStore";
import { GuildReadStateStore } from "@/stores/readStates/GuildReadStateStore";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";

/** Puts mentions and friend requests that wait on the window's title and the program's icon. */
export function followUnread(): void {
  reaction(
    () => {
      const count = GuildReadStateStore.getTotalMentionCount() + RelationshipStore.incomingRequests.length;
      return [count, NotificationStore.unreadMessageBadgeEnabled && GuildReadStateStore.hasAnyUnread] as const;
    },
    ([mentionCount, hasUnread]) => {
      setDocumentTitleCounts({ mentionCount, hasUnread });
      void applyAppBadge(mentionCount || (hasUnread ? "dot" : 0));
    },
    { equals: (one, other) => one[0] === other[0] && one[1] === other[1] },
  );
}
