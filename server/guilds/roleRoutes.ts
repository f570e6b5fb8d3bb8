import { type Context, Hono } from "hono";
import { parsePermissions } from "../../src/core/api/Permissions.ts";
import type { Id, Role } from "../../src/core/wire.ts";
import { addRole } from "./guilds.ts";
import { asker, bodyOf, communityAsked, nothing, numberIn, textIn } from "../http/request.ts";
import { changesBetween, note } from "./auditLog.ts";
import { changeSight } from "./members.ts";
import { demand, permissionsIn } from "./permissions.ts";
import { badField, forbidden, notFound } from "../http/refusal.ts";
import { highestRole } from "./rules.ts";
import type { Community } from "../state.ts";
import { membersOf, tell } from "../gateway/broadcast.ts";

export const roles = new Hono();

const LOGGED = ["name", "permissions", "position", "color", "hoist", "mentionable"];

const loggedView = (role: Role) => ({ ...role, color: `#${role.color.toString(16).padStart(6, "0")}` });

function communityFor(c: Context): { id: Id; community: Community } {
  const { id } = asker(c).user;
  const community = communityAsked(c, id);
  demand(id, "MANAGE_ROLES", community);
  return { id, community };
}

/** Everybody's own role is changed by whoever may change roles; the others by those who stand above them. */
function roleAsked(c: Context, community: Community, userId: Id): Role {
  const role = community.roles.get(c.req.param("r") ?? "");
  if (!role) throw notFound("This role");
  if (role.id !== community.guild.id && role.position >= highestRole(community, userId)) throw forbidden();
  return role;
}

const tellAll = (community: Community) =>
  tell(membersOf(community), "GUILD_ROLE_UPDATE_BULK", {
    guild_id: community.guild.id,
    roles: [...community.roles.values()],
  });

roles.post("/guilds/:g/roles", async (c) => {
  const { id, community } = communityFor(c);
  const name = textIn(await bodyOf(c), "name", [1, 100])?.trim() || "new role";
  for (const role of community.roles.values()) if (role.position >= 1) role.position++;
  const role = addRole(community, { name, position: 1 });
  const { id: guild_id } = community.guild;
  tell(membersOf(community), "GUILD_ROLE_CREATE", { guild_id, role });
  tellAll(community); // all others have moved up
  const changes = changesBetween(null, loggedView(role), LOGGED);
  note(c, community, id, "roleCreated", { target_id: role.id, changes, options: { name } });
  return c.json(role);
});

/** Gives roles their places, in the member list or in rank. */
function place(
  c: Context,
  community: Community,
  userId: Id,
  key: "position" | "hoist_position",
  wishes: Partial<Role>[],
) {
  const own = highestRole(community, userId);
  changeSight(community, () => {
    for (const wish of wishes) {
      const role = community.roles.get(wish.id!);
      if (!role || role.id === community.guild.id || role[key] === wish[key]) continue;
      if (key === "position" && (role.position >= own || wish.position! > own)) throw forbidden();
      Object.assign(role, { [key]: wish[key] });
    }
    tellAll(community);
  });
  return nothing(c);
}

roles.patch("/guilds/:g/roles", async (c) => {
  const { id, community } = communityFor(c);
  return place(c, community, id, "position", (await bodyOf(c)) as unknown as Role[]);
});

roles.patch("/guilds/:g/roles/hoist-positions", async (c) => {
  const { id, community } = communityFor(c);
  return place(c, community, id, "hoist_position", (await bodyOf(c)) as unknown as Role[]);
});

roles.delete("/guilds/:g/roles/hoist-positions", (c) => {
  const { community } = communityFor(c);
  for (const role of community.roles.values()) role.hoist_position = null;
  tellAll(community);
  return nothing(c);
});

roles.patch("/guilds/:g/roles/:r", async (c) => {
  const { id, community } = communityFor(c);
  const role = roleAsked(c, community, id);
  const body = await bodyOf(c);
  const name = textIn(body, "name", [1, 100])?.trim();
  if (name === "") throw badField("name", "This can't be empty.");
  const color = numberIn(body, "color", [0, 0xffffff]);
  const permissions = body.permissions === undefined ? undefined : parsePermissions(body.permissions);
  // Nobody hands out a right that he hasn't got.
  if (permissions !== undefined && (permissions ^ BigInt(role.permissions)) & ~permissionsIn(community, id))
    throw forbidden();
  const before = loggedView(role);
  changeSight(community, () => {
    Object.assign(role, {
      ...(name && { name }),
      ...(color !== undefined && { color }),
      ...(permissions !== undefined && { permissions: String(permissions) }),
      ...(typeof body.hoist === "boolean" && { hoist: body.hoist }),
      ...(typeof body.mentionable === "boolean" && { mentionable: body.mentionable }),
    });
    tell(membersOf(community), "GUILD_ROLE_UPDATE", { guild_id: community.guild.id, role });
  });
  const changes = changesBetween(before, loggedView(role), LOGGED);
  const options = { name: role.name };
  if (changes?.length) note(c, community, id, "roleChanged", { target_id: role.id, changes, options });
  return c.json(role);
});

roles.delete("/guilds/:g/roles/:r", (c) => {
  const { id, community } = communityFor(c);
  const role = roleAsked(c, community, id);
  if (role.id === community.guild.id) throw forbidden();
  changeSight(community, () => {
    community.roles.delete(role.id);
    for (const member of community.members.values())
      if (member.roles.includes(role.id)) member.roles = member.roles.filter((one) => one !== role.id);
    for (const { channel } of community.rooms.values())
      channel.permission_overwrites = channel.permission_overwrites?.filter((one) => one.id !== role.id);
    tell(membersOf(community), "GUILD_ROLE_DELETE", { guild_id: community.guild.id, role_id: role.id });
  });
  const changes = changesBetween(loggedView(role), null, LOGGED);
  note(c, community, id, "roleDeleted", { target_id: role.id, changes, options: { name: role.name } });
  return nothing(c);
});
