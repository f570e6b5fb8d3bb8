import { ChannelStore } from "@/stores/channels/ChannelStore";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { SelectedChannelStore } from "@/stores/selection/SelectedChannelStore";
import { SelectedGuildStore } from "@/stores/selection/SelectedGuildStore";
import { UserStore } from "@/stores/users/UserStore";

/** Every store that holds an account's data. They are emptied when the account changes. */
export const accountStores: readonly { reset(): void }[] = [
  ChannelStore,
  GuildMemberStore,
  GuildStore,
  PermissionStore,
  RelationshipStore,
  SelectedChannelStore,
  SelectedGuildStore,
  UserStore,
];
