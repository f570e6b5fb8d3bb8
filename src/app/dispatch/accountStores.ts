import { ChannelStore } from "@/stores/channels/ChannelStore";
import { GuildAvailabilityStore } from "@/stores/guilds/GuildAvailabilityStore";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { PresenceStore } from "@/stores/presence/PresenceStore";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { SelectedChannelStore } from "@/stores/selection/SelectedChannelStore";
import { SelectedGuildStore } from "@/stores/selection/SelectedGuildStore";
import { UserStore } from "@/stores/users/UserStore";

/** Every store that holds an account's data. They are emptied when the account changes. */
export const accountStores: readonly { reset(): void }[] = [
  ChannelStore,
  GuildAvailabilityStore,
  GuildMemberStore,
  GuildStore,
  PermissionStore,
  PresenceStore,
  RelationshipStore,
  SelectedChannelStore,
  SelectedGuildStore,
  UserGuildSettingsStore,
  UserStore,
];
