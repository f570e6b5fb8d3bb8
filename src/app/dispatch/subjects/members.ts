import { TypingStore } from "@/stores/drafts/TypingStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { MemberSidebarStore } from "@/stores/members/MemberSidebarStore";
import { MemberSubscriptionStore } from "@/stores/members/MemberSubscriptionStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { PresenceStore } from "@/stores/presence/PresenceStore";
import type { Subject } from "../Subject";

export const members: Subject = {
  accountStores: [GuildMemberStore, MemberSidebarStore, MemberSubscriptionStore],
  events: {
    GUILD_MEMBER_ADD: [(data) => GuildMemberStore.handleMemberAdd(data), (data) => PresenceStore.handleMemberAdd(data)],
    GUILD_MEMBER_UPDATE: [
      (data) => GuildMemberStore.handleMemberUpdate(data),
      (data) => PermissionStore.handleGuildMemberUpdate(data),
      (data) => PresenceStore.handleMemberAdd(data),
    ],
    GUILD_MEMBER_REMOVE: [
      (data) => GuildMemberStore.handleMemberRemove(data),
      (data) => PresenceStore.handleMemberRemove(data),
      (data) => TypingStore.handleMemberRemove(data),
    ],
    GUILD_MEMBERS_CHUNK: [
      (data) => GuildMemberStore.handleMembersChunk(data),
      (data) => PresenceStore.handleMembersChunk(data),
    ],
    GUILD_MEMBER_LIST_UPDATE: [
      (data) => GuildMemberStore.handleListUpdate(data),
      (data) => PresenceStore.handleListUpdate(data),
      (data) => MemberSidebarStore.handleListUpdate(data),
    ],
  },
};
