import { when } from "mobx";
import { expect, test } from "vitest";
import { signIn, signInAsModerator } from "@/app/testing";
import { Permissions } from "@/core/api/Permissions";
import { whenEventsReceived } from "@/core/http/whenEventsReceived";
import type { Id } from "@/core/wire/common";
import { createRole, deleteRole, updateRolePositions } from "@/stores/guilds/guildActions";
import { evaluateRoleMove } from "./evaluateRoleMove";
import { RoleDrafts } from "./RoleDrafts";
import { getRolePermissionLocks } from "./roleLocks";

const { MANAGE_ROLES, KICK_MEMBERS, BAN_MEMBERS, SEND_MESSAGES } = Permissions;

// A is locked, E is @everyone.
test.each([
  ["C", "B", "before", "ACBDE"],
  ["B", "D", "after", "ACDBE"],
  ["B", "E", "before", "ACDBE"],
  ["B", "E", "after", null],
  ["E", "B", "before", null],
  ["C", "A", "before", null],
  ["C", null, "before", null],
  ["B", "C", "before", null],
  ["B", "B", "after", null],
  ["B", "gone", "after", null],
] as const)("role %s dropped at role %s (%s it) gives the order %s", (draggedId, targetId, position, expected) => {
  const roles = [..."ABCDE"].map((id) => ({ id, isEveryone: id === "E" }));
  const moved = evaluateRoleMove(roles, { draggedId, targetId, position }, ({ id }) => id === "A");
  expect(moved?.map(({ id }) => id).join("") ?? null).toBe(expected);
});

test("each locked permission of a role has a reason, and clearing the permissions keeps the locked ones", async () => {
  const { guildId, owner, roles } = await signInAsModerator(MANAGE_ROLES | KICK_MEMBERS);
  const drafts = new RoleDrafts(guildId);
  await owner.request("PATCH", `/guilds/${guildId}/roles/${roles.crew}`, {
    permissions: String(KICK_MEMBERS | BAN_MEMBERS),
  });
  await when(() => drafts.getRole(roles.crew)?.permissions !== 0n);
  const lock = (roleId: Id, flag: bigint) => getRolePermissionLocks(drafts.guild!, roleId)(flag);

  expect(drafts.getList("position").map((role) => drafts.isLocked(role))).toEqual([true, true, false, false, false]);
  expect(lock(roles.mod, KICK_MEMBERS)).toEqual({
    reason: expect.stringContaining("at or above"),
    warning: expect.stringContaining("from yourself"),
  });
  expect(lock(roles.mod, SEND_MESSAGES).warning).toBeUndefined();
  expect(lock(roles.crew, BAN_MEMBERS).reason).toContain("you don't have");
  expect(lock(roles.crew, KICK_MEMBERS).reason).toBeUndefined();
  drafts.clearPermissions(roles.crew);
  expect(drafts.getRole(roles.crew)?.permissions).toBe(BAN_MEMBERS);
});

test("a moderator reorders the roles below their own, also when a deletion has left a gap", async () => {
  const { guildId, owner, roles } = await signInAsModerator(MANAGE_ROLES);
  const drafts = new RoleDrafts(guildId);
  const { id } = await createRole(guildId, "Passing");
  await owner.request("DELETE", `/guilds/${guildId}/roles/${id}`);
  await expect(updateRolePositions(guildId, [roles.admin, roles.crew, roles.mod, roles.guest])).rejects.toThrow();

  drafts.setOrder(
    "position",
    drafts.evaluateMove("position", { draggedId: roles.guest, targetId: roles.crew, position: "before" })!,
    roles.guest,
  );
  await drafts.save();
  await when(() => drafts.getRole(roles.guest)?.position === 2 && drafts.getRole(roles.crew)?.position === 1);
});

test("saving moves only the dragged role, and keeps the order that another user gave the other roles", async () => {
  const { guildId } = await signIn();
  const drafts = new RoleDrafts(guildId);
  const ids: Id[] = [];
  for (const name of "ABCD") ids.push((await createRole(guildId, name)).id);
  const [a, b, c, d] = ids as [Id, Id, Id, Id];
  const shown = () => drafts.getList("position").flatMap((role) => (role.isEveryone ? [] : role.name));
  await updateRolePositions(guildId, [a, b, c, d]);
  await when(() => shown().join("") === "ABCD");
  const move = { draggedId: d, targetId: c, position: "before" } as const;
  drafts.setOrder("position", drafts.evaluateMove("position", move)!, d);
  expect(shown()).toEqual(["A", "B", "D", "C"]);
  await updateRolePositions(guildId, [c, b, a, d]);
  await when(() => shown()[0] === "C");
  expect(shown()).toEqual(["C", "B", "D", "A"]);
  await drafts.save();
  await when(() => !drafts.hasChanges && shown().join("") === "CBDA");
});

test("a role edit whose save fails stays pending, unlike saved edits and those of deleted roles", async () => {
  const { platform, me, guildId } = await signIn();
  const drafts = new RoleDrafts(guildId);
  const [gone, first, second] = [
    await createRole(guildId, "a"),
    await createRole(guildId, "b"),
    await createRole(guildId, "c"),
  ];
  await when(() => drafts.getList("position").length === 4);
  drafts.edit(first.id, { name: "x" });
  drafts.edit(first.id, { name: "b" });
  expect(drafts.hasChanges).toBe(false);

  drafts.edit(gone.id, { name: " " });
  drafts.edit(first.id, { name: "Crew" });
  drafts.edit(second.id, { hoist: true });
  expect(drafts.hasBlankName).toBe(true);
  await deleteRole(guildId, gone.id);
  await when(() => !drafts.hasBlankName);

  platform.fail({ user_id: me.id, method: "PATCH", path: `/guilds/${guildId}/roles/${second.id}`, status: 403 });
  await expect(drafts.save()).rejects.toThrow();
  await when(() => drafts.guild?.getRole(first.id)?.name === "Crew");
  expect([drafts.hasChanges, drafts.getRole(second.id)?.hoist]).toEqual([true, true]);

  const saving = drafts.save();
  await when(() => drafts.guild?.getRole(second.id)?.hoist === true);
  drafts.edit(second.id, { name: "Typed meanwhile" });
  await saving;
  expect(drafts.getRole(second.id)?.name).toBe("Typed meanwhile");
});

test("a save changes only the permissions that were switched, and none that the user has lost since", async () => {
  const { guildId, owner, roles } = await signInAsModerator(MANAGE_ROLES | KICK_MEMBERS | BAN_MEMBERS);
  const drafts = new RoleDrafts(guildId);
  const savedOf = (roleId: Id) => drafts.guild!.getRole(roleId)!.permissions;
  async function ownerSets(roleId: Id, permissions: bigint) {
    await owner.request("PATCH", `/guilds/${guildId}/roles/${roleId}`, { permissions: String(permissions) });
    await when(() => savedOf(roleId) === permissions);
  }
  await ownerSets(roles.crew, MANAGE_ROLES);
  drafts.togglePermission(roles.crew, KICK_MEMBERS);
  drafts.togglePermission(roles.crew, BAN_MEMBERS);
  await ownerSets(roles.crew, SEND_MESSAGES);
  await ownerSets(roles.mod, MANAGE_ROLES | KICK_MEMBERS);

  await drafts.save();
  await when(() => savedOf(roles.crew) !== SEND_MESSAGES);
  expect(savedOf(roles.crew)).toBe(SEND_MESSAGES | KICK_MEMBERS);
});

test("a save removes a permission from several roles, also if they are all that gave it to the user", async () => {
  const { guildId, me, owner, roles } = await signInAsModerator(MANAGE_ROLES);
  const drafts = new RoleDrafts(guildId);
  const [own, other] = [roles.crew, roles.guest];
  const edited = [guildId, own, other];
  for (const id of edited)
    await owner.request("PATCH", `/guilds/${guildId}/roles/${id}`, { permissions: String(KICK_MEMBERS) });
  await owner.request("PUT", `/guilds/${guildId}/members/${me.id}/roles/${own}`);
  await whenEventsReceived();
  for (const id of edited) drafts.togglePermission(id, KICK_MEMBERS);
  await drafts.save();
  await whenEventsReceived();
  expect(edited.map((id) => drafts.guild!.getRole(id)!.permissions)).toEqual([0n, 0n, 0n]);
});
