/*
 * Serves the HTTP routes that create, edit, reorder and delete a guild's roles. Each route starts
 * with guildFor, which demands MANAGE_ROLES, and then changes the stored Role objects in place and
 * tells the members. Edits that can affect access run inside changeVisibility, so that clients
 * also learn of channels that appear or vanish. Changes go to the audit log, except those to hoist
 * positions.
 */
import { type Context, Hono } from "hono";
import * as v from "valibot";
import { parsePermissions } from "../../src/core/api/Permissions.ts";
import type { Id } from "../../src/core/wire/common.ts";
import type { Role } from "../../src/core/wire/guilds.ts";
import { broadcast, membersOf } from "../gateway/broadcast.ts";
import { badField, forbidden, notFound } from "../http/refusal.ts";
import {
  bodyOf,
  currentAccount,
  flagIn,
  noContent,
  numberIn,
  parseBody,
  parseField,
  requestedGuild,
  textIn,
} from "../http/request.ts";
import * as field from "../http/schemas.ts";
import type { StoredGuild } from "../state.ts";
import { addAuditEntry, changesBetween } from "./auditLog.ts";
import { addRole } from "./guilds.ts";
import { changeVisibility } from "./members.ts";
import { demand, permissionsIn } from "./permissions.ts";
import { highestRole } from "./rules.ts";

export const roles = new Hono();

const LOGGED = ["name", "permissions", "position", "color", "hoist", "mentionable"];

const position = field.integer(0, 10_000);

/**
 * Returns a copy, so a view taken before an edit keeps the old values. Padding keeps six digits:
 * 255 becomes "ff" and then "#0000ff".
 */
const loggedView = (role: Role) => ({ ...role, color: `#${role.color.toString(16).padStart(6, "0")}` });

function guildFor(c: Context): { id: Id; guild: StoredGuild } {
  const { id } = currentAccount(c).user;
  const guild = requestedGuild(c, id);
  demand(id, "MANAGE_ROLES", guild);
  return { id, guild };
}

/** Returns the role in the path. Throws unless it is @everyone or below the user's highest role. */
function requestedRole(c: Context, guild: StoredGuild, userId: Id): Role {
  const role = guild.roles.get(c.req.param("r") ?? "");
  if (!role) throw notFound("This role");
  if (role.id !== guild.record.id && role.position >= highestRole(guild, userId)) throw forbidden();
  return role;
}

const broadcastAll = (guild: StoredGuild) =>
  broadcast(membersOf(guild), "GUILD_ROLE_UPDATE_BULK", {
    guild_id: guild.record.id,
    roles: [...guild.roles.values()],
  });

roles.post("/guilds/:g/roles", async (c) => {
  const { id, guild } = guildFor(c);
  // A missing name, or one that is blank after trimming, becomes "new role".
  const name = textIn(await bodyOf(c), "name", [1, 100])?.trim() || "new role";
  // Makes room at position 1 before the role is added; afterwards, the new role would be moved up
  // as well. Positions 0, 1, 2 become 0, 2, 3, and the new role takes 1.
  for (const role of guild.roles.values()) if (role.position >= 1) role.position++;
  const role = addRole(guild, { name, position: 1 });
  const { id: guild_id } = guild.record;
  broadcast(membersOf(guild), "GUILD_ROLE_CREATE", { guild_id, role });
  broadcastAll(guild); // all others have moved up
  const changes = changesBetween(null, loggedView(role), LOGGED);
  addAuditEntry(c, guild, id, "roleCreated", { target_id: role.id, changes, options: { name } });
  return c.json(role);
});

/**
 * Throws unless all roles from position `own` up keep their order and stay above the others. Their numbers may change:
 * the client numbers all roles anew, which closes the gaps that deleted roles leave.
 */
function demandRanksKept(guild: StoredGuild, own: number, moves: { role: Role; to?: number | null }[]): void {
  const moved = new Map(moves.map(({ role, to }) => [role, to!]));
  const after = (role: Role) => moved.get(role) ?? role.position;
  // Example with own = 3 and roles at 1, 2, 3 and 5: moving 5 to 4 passes, because the order stays
  // the same. Moving 2 to 3 throws, because that role would no longer be below the one at 3. For
  // the owner, `own` is infinite, so no role is locked.
  const all = [...guild.roles.values()];
  for (const locked of all.filter((role) => role.position >= own))
    if (all.some((role) => role.position < locked.position && after(role) >= after(locked))) throw forbidden();
}

/** Sets the positions or hoist positions of roles. */
function place(
  c: Context,
  guild: StoredGuild,
  userId: Id,
  key: "position" | "hoist_position",
  inputs: Partial<Role>[],
) {
  const own = highestRole(guild, userId);
  const moves = inputs.flatMap((input) => {
    const role = guild.roles.get(input.id!);
    return !role || role.id === guild.record.id || role[key] === input[key] ? [] : { role, to: input[key] };
  });
  if (key === "position") demandRanksKept(guild, own, moves);
  // Logged before the roles are edited, because changesBetween needs the old position. The rank
  // check has already passed, so a refused request leaves no entries.
  for (const { role, to } of key === "position" ? moves : []) {
    const changes = changesBetween(role, { position: to }, ["position"]);
    addAuditEntry(c, guild, userId, "roleChanged", { target_id: role.id, changes, options: { name: role.name } });
  }
  changeVisibility(guild, () => {
    // All moves are made before the single broadcast, so members never receive a half-finished
    // order.
    for (const { role, to } of moves) Object.assign(role, { [key]: to });
    broadcastAll(guild);
  });
  return noContent(c);
}

roles.patch("/guilds/:g/roles", async (c) => {
  const { id, guild } = guildFor(c);
  return place(c, guild, id, "position", await parseBody(c, v.array(v.object({ id: field.id, position }))));
});

roles.patch("/guilds/:g/roles/hoist-positions", async (c) => {
  const { id, guild } = guildFor(c);
  return place(
    c,
    guild,
    id,
    "hoist_position",
    await parseBody(c, v.array(v.object({ id: field.id, hoist_position: v.nullable(position) }))),
  );
});

roles.delete("/guilds/:g/roles/hoist-positions", (c) => {
  const { guild } = guildFor(c);
  // permissionsIn doesn't read hoist positions, so no channel can appear or vanish and
  // changeVisibility isn't needed.
  for (const role of guild.roles.values()) role.hoist_position = null;
  broadcastAll(guild);
  return noContent(c);
});

// All fields are parsed and checked before the role is touched, so a refused request changes
// nothing. Fields that are left out keep their values.
roles.patch("/guilds/:g/roles/:r", async (c) => {
  const { id, guild } = guildFor(c);
  const role = requestedRole(c, guild, id);
  const body = await bodyOf(c);
  const name = textIn(body, "name", [1, 100])?.trim();
  // Unlike on creation, a blank name is refused here instead of replaced by a default.
  if (name === "") throw badField("name", "This can't be empty.");
  const color = numberIn(body, "color", [0, 0xffffff]);
  // Undefined means no change. The check below uses XOR to find the bits that differ: from 0110 to
  // 0011 they are 0101, so the user needs both the permission being removed and the one being
  // added.
  const permissions =
    body.permissions == null ? undefined : parsePermissions(parseField(body, "permissions", field.bits));
  // Users can't grant or remove a permission that they don't have themselves.
  if (permissions !== undefined && (permissions ^ BigInt(role.permissions)) & ~permissionsIn(guild, id))
    throw forbidden();
  const [hoist, mentionable] = [flagIn(body, "hoist"), flagIn(body, "mentionable")];
  // Must be taken before Object.assign edits the role, or the comparison for the audit log would
  // find no difference.
  const before = loggedView(role);
  changeVisibility(guild, () => {
    // Values are compared with undefined because 0 and false are valid settings. Permissions are
    // stored as a decimal string, which permissionsIn turns back into a BigInt.
    Object.assign(role, {
      ...(name && { name }),
      ...(color !== undefined && { color }),
      ...(permissions !== undefined && { permissions: String(permissions) }),
      ...(hoist !== undefined && { hoist }),
      ...(mentionable !== undefined && { mentionable }),
    });
    broadcast(membersOf(guild), "GUILD_ROLE_UPDATE", { guild_id: guild.record.id, role });
  });
  const changes = changesBetween(before, loggedView(role), LOGGED);
  const options = { name: role.name };
  if (changes?.length) addAuditEntry(c, guild, id, "roleChanged", { target_id: role.id, changes, options });
  return c.json(role);
});

roles.delete("/guilds/:g/roles/:r", (c) => {
  const { id, guild } = guildFor(c);
  const role = requestedRole(c, guild, id);
  if (role.id === guild.record.id) throw forbidden();
  changeVisibility(guild, () => {
    // The role's id is also removed from members and channel overwrites, so no reference to it
    // remains. This happens inside changeVisibility, since losing a role can hide channels or
    // reveal them.
    guild.roles.delete(role.id);
    for (const member of guild.members.values())
      if (member.roles.includes(role.id)) member.roles = member.roles.filter((one) => one !== role.id);
    for (const { record: channel } of guild.channels.values())
      channel.permission_overwrites = channel.permission_overwrites?.filter((one) => one.id !== role.id);
    broadcast(membersOf(guild), "GUILD_ROLE_DELETE", { guild_id: guild.record.id, role_id: role.id });
  });
  // The role is gone from the guild, but this object still holds its last values for the log.
  const changes = changesBetween(loggedView(role), null, LOGGED);
  addAuditEntry(c, guild, id, "roleDeleted", { target_id: role.id, changes, options: { name: role.name } });
  return noContent(c);
});
