import { when } from "mobx";
import { renderToStaticMarkup } from "react-dom/server";
import { expect, test } from "vitest";
import { signIn } from "@/app/testing";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { RoleList } from "./RoleList";
import { removeRoleWithToast } from "./removeRoleWithToast";

test("the owner may remove every role, others only those below their own, and a refusal is shown", async () => {
  const { me, others, guildId } = await signIn();
  const heir = others[0]!;
  const path = `/guilds/${guildId}`;
  for (const name of ["a", "b", "c"]) await me.request("POST", `${path}/roles`, { name });
  const guild = () => GuildStore.getGuild(guildId)!;
  const getRoles = () => [...guild().roles.values()].filter(({ name }) => name.length === 1);
  await when(() => getRoles().length === 3);
  const roles = getRoles().sort((one, other) => one.position - other.position);
  const countRemovable = (canManage: boolean) =>
    renderToStaticMarkup(<RoleList guildId={guildId} userId={heir.id} roles={roles} canManage={canManage} />).split(
      "Remove role",
    ).length - 1;
  expect([countRemovable(true), countRemovable(false)]).toEqual([3, 0]);

  await me.request("PUT", `${path}/members/${me.id}/roles/${roles[1]!.id}`);
  await me.request("POST", `${path}/transfer-ownership`, { new_owner_id: heir.id, password: me.password });
  await when(() => !guild().isOwner(me.id) && GuildMemberStore.getMember(guildId, me.id)!.getSortedRoles().length > 0);
  expect(countRemovable(true)).toBe(1);

  await removeRoleWithToast(roles[1]!, me.id);
  expect(ToastStore.currentToast?.data.children).toMatch(/^The role b was not removed\. .*permission/i);
});
