import { Permissions } from "@/core/api/Permissions";
import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import type { UserRecord } from "@/stores/users/UserRecord";
import { UserStore } from "@/stores/users/UserStore";
import { VoiceStateManager } from "@/voice/state/VoiceStateManager";

export const isStaffOnly = ({ features }: GuildRecord) => features.has("UNAVAILABLE_FOR_EVERYONE_BUT_STAFF");

export const showsInvitesPaused = ({ id, features }: GuildRecord) =>
  features.has("INVITES_DISABLED") && PermissionStore.can(Permissions.MANAGE_GUILD, { guildId: id });

/** Returns the users in voice channels that the user can see. The platform also reports those in other channels. */
export function getVoiceUsers(guildId: Id): UserRecord[] {
  const states = VoiceStateManager.getAllVoiceStatesInGuild(guildId).filter((state) =>
    ChannelStore.getChannel(state.channel_id),
  );
  const userIds = new Set(states.map((state) => state.user_id));
  return [...userIds].flatMap((id) => UserStore.getUser(id) ?? []);
}
