import { DeveloperOptionsStore } from "@/core/settings/DeveloperOptionsStore";
import type { Id } from "@/core/wire/common";
import type { UserRecord } from "@/stores/users/UserRecord";
import { UserStore } from "@/stores/users/UserStore";
import { TypingStore } from "./TypingStore";

/** The users to show in a channel's typing indicator. */
export function getVisibleTypingUsers(channelId: Id): UserRecord[] {
  const isOwn = (id: Id) => id === UserStore.currentUserId && !DeveloperOptionsStore.showMyselfTyping;
  return TypingStore.getTypingUsers(channelId)
    .filter((id) => !isOwn(id))
    .flatMap((id) => UserStore.getUser(id) ?? []);
}
