import { Endpoints } from "@/core/api/Endpoints";
import { HttpClient } from "@/core/http/HttpClient";
import { loggedRequests } from "@/core/http/loggedRequests";
import type { Id } from "@/core/wire/common";
import type { Member } from "@/core/wire/guilds";

// Requests for guild members. The stores are updated by gateway events.

const request = loggedRequests("GuildMembers");

interface MemberUpdate {
  nick?: string | null;
  mute?: boolean;
  deaf?: boolean;
  /** The voice channel to move to; null disconnects. */
  channel_id?: Id | null;
  connection_id?: string;
}

export interface OwnMemberProfile {
  nick?: string | null;
  /** Pictures as data URLs. */
  avatar?: string | null;
  banner?: string | null;
  bio?: string | null;
  pronouns?: string | null;
  accent_color?: number | null;
  profile_flags?: number | null;
}

export const updateMember = (guildId: Id, userId: Id, update: MemberUpdate) =>
  request(
    `update member ${userId} in guild ${guildId}`,
    HttpClient.patch(Endpoints.guildMember(guildId, userId), update),
  );

export const addRole = (guildId: Id, userId: Id, roleId: Id) =>
  request(
    `add role ${roleId} to member ${userId} in guild ${guildId}`,
    HttpClient.put(Endpoints.guildMemberRole(guildId, userId, roleId)),
  );

export const removeRole = (guildId: Id, userId: Id, roleId: Id) =>
  request(
    `remove role ${roleId} from member ${userId} in guild ${guildId}`,
    HttpClient.delete(Endpoints.guildMemberRole(guildId, userId, roleId)),
  );

export const updateOwnMemberProfile = (guildId: Id, profile: OwnMemberProfile) =>
  request(
    `update the own profile in guild ${guildId}`,
    HttpClient.patch<Member>(Endpoints.guildMember(guildId), profile),
  );

export const kickMember = (guildId: Id, userId: Id) =>
  request(`kick member ${userId} from guild ${guildId}`, HttpClient.delete(Endpoints.guildMember(guildId, userId)));

/** Times a member out until the given time, an ISO date; null ends the timeout. */
export const timeoutMember = (guildId: Id, userId: Id, until: string | null, reason?: string) =>
  request(
    `update timeout for member ${userId} in guild ${guildId}`,
    HttpClient.patch(Endpoints.guildMember(guildId, userId), {
      communication_disabled_until: until,
      timeout_reason: reason || undefined,
    }),
  );
