import { Endpoints } from "@/core/api/Endpoints";
import { HttpClient } from "@/core/http/HttpClient";
import { loggedRequests } from "@/core/http/loggedRequests";
import type { Id } from "@/core/wire/common";
import type { Guild, Role } from "@/core/wire/guilds";
import { listOf } from "@/core/wire/normalize/fields";
import { normalizeBan, normalizeGuild, normalizeRole } from "@/core/wire/normalize/guilds";
import { expectLoss } from "@/stores/selection/accessLossNotices";

// Requests for guilds, roles and bans. The stores are updated by gateway events.

const request = loggedRequests("Guilds");

const POSITION_RETRIES = 5;

/** Pictures are sent as data URLs. */
export type GuildUpdate = Partial<Omit<Guild, "id" | "features" | "member_count">>;
export type RoleUpdate = Partial<Pick<Role, "name" | "color" | "hoist" | "mentionable" | "permissions">>;

export const createGuild = (guild: { name: string; icon?: string | null }) =>
  request("create guild", HttpClient.post("/guilds", guild)).then(normalizeGuild);

export const updateGuild = (guildId: Id, update: GuildUpdate) =>
  request(`update guild ${guildId}`, HttpClient.patch<Guild>(Endpoints.guild(guildId), update));

export const leaveGuild = (guildId: Id) =>
  request(`leave guild ${guildId}`, expectLoss(guildId, HttpClient.delete(Endpoints.currentUserGuild(guildId))));

export const deleteGuild = (guildId: Id) =>
  request(`delete guild ${guildId}`, expectLoss(guildId, HttpClient.post(`${Endpoints.guild(guildId)}/delete`, {})));

export const transferOwnership = (guildId: Id, new_owner_id: Id) =>
  request(
    `transfer ownership of guild ${guildId}`,
    HttpClient.post<Guild>(`${Endpoints.guild(guildId)}/transfer-ownership`, { new_owner_id }),
  );

// ---- features

/** The server reads only `INVITES_DISABLED` from `features` here. The guild's other features stay. */
export const toggleInvites = (guildId: Id, disabled: boolean) =>
  request(
    `${disabled ? "disable" : "enable"} invites for guild ${guildId}`,
    HttpClient.patch<Guild>(Endpoints.guild(guildId), { features: disabled ? ["INVITES_DISABLED"] : [] }),
  );

const featureSwitch = (path: string) => (guildId: Id, enabled: boolean) =>
  request(
    `${enabled ? "enable" : "disable"} ${path} for guild ${guildId}`,
    HttpClient.patch<Guild>(`${Endpoints.guild(guildId)}/${path}`, { enabled }),
  );

export const setTextChannelFlexibleNames = featureSwitch("text-channel-flexible-names");
export const setDetachedBanner = featureSwitch("detached-banner");
export const setDiscoveryVisibility = featureSwitch("discovery-visibility");
export const setDisallowUnclaimedAccounts = featureSwitch("disallow-unclaimed-accounts");

// ---- roles

export const createRole = (guildId: Id, name: string) =>
  request(`create role in guild ${guildId}`, HttpClient.post(Endpoints.guildRoles(guildId), { name })).then(
    normalizeRole,
  );

export const updateRole = (guildId: Id, roleId: Id, update: RoleUpdate) =>
  request(`update role ${roleId} in guild ${guildId}`, HttpClient.patch(Endpoints.guildRole(guildId, roleId), update));

export const deleteRole = (guildId: Id, roleId: Id) =>
  request(`delete role ${roleId} from guild ${guildId}`, HttpClient.delete(Endpoints.guildRole(guildId, roleId)));

/** Positions run from N for the top role down to 1, without @everyone. */
const rank = (guildId: Id, topFirst: readonly Id[]) =>
  topFirst.filter((id) => id !== guildId).map((id, index, ids) => ({ id, place: ids.length - index }));

export const updateRolePositions = (guildId: Id, topFirst: readonly Id[]) =>
  request(
    `update role ordering in guild ${guildId}`,
    HttpClient.patch(
      { url: Endpoints.guildRoles(guildId), retries: POSITION_RETRIES },
      rank(guildId, topFirst).map(({ id, place }) => ({ id, position: place })),
    ),
  );

export const updateRoleHoistPositions = (guildId: Id, topFirst: readonly Id[]) =>
  request(
    `update role hoist ordering in guild ${guildId}`,
    HttpClient.patch(
      { url: Endpoints.guildRoleHoistPositions(guildId), retries: POSITION_RETRIES },
      rank(guildId, topFirst).map(({ id, place }) => ({ id, hoist_position: place })),
    ),
  );

export const resetRoleHoistPositions = (guildId: Id) =>
  request(
    `reset role hoist ordering in guild ${guildId}`,
    HttpClient.delete(Endpoints.guildRoleHoistPositions(guildId)),
  );

// ---- bans

interface BanOptions {
  deleteMessageDays?: number;
  reason?: string;
  /** 0 is permanent. */
  durationSeconds?: number;
}

export const fetchBans = (guildId: Id) =>
  request(`fetch bans for guild ${guildId}`, HttpClient.get(`${Endpoints.guild(guildId)}/bans`)).then(
    listOf(normalizeBan),
  );

export const banMember = (guildId: Id, userId: Id, options: BanOptions = {}) =>
  request(
    `ban user ${userId} from guild ${guildId}`,
    HttpClient.put(Endpoints.guildBan(guildId, userId), {
      delete_message_days: options.deleteMessageDays ?? 0,
      reason: options.reason ?? null,
      ban_duration_seconds: options.durationSeconds,
    }),
  );

export const unbanMember = (guildId: Id, userId: Id) =>
  request(`unban user ${userId} from guild ${guildId}`, HttpClient.delete(Endpoints.guildBan(guildId, userId)));

// ---- vanity URL

export const fetchVanityURL = (guildId: Id) =>
  request(
    `fetch vanity URL for guild ${guildId}`,
    HttpClient.get<{ code: string | null; uses: number }>(Endpoints.guildVanityUrl(guildId)),
  );

export const updateVanityURL = async (guildId: Id, code: string | null) => {
  const answer = HttpClient.patch<{ code: string | null }>(Endpoints.guildVanityUrl(guildId), { code });
  return (await request(`update vanity URL for guild ${guildId}`, answer)).code;
};
