/*
 * Checks how roles, channel overwrites, ownership and two-factor rules combine into one permission
 * set, and how members rank against each other. The tests run against the real stores: `open`
 * signs in a user, loads one small guild with one channel and has `PermissionStore` compute its
 * results. The table of cases then compares `computePermissions` with an expected bit set and, for
 * the signed-in user, also with the stored result. Because the stores are shared between tests,
 * they are reset before each one and once more at the end.
 */
import { afterAll, beforeEach, expect, test } from "vitest";
import { ALL_PERMISSIONS, DEFAULT_PERMISSIONS, Permissions } from "@/core/api/Permissions";
import type { Overwrite } from "@/core/wire/channels";
import type { Guild, Role } from "@/core/wire/guilds";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { aChannel, actAs, aGuild, aMember, anAccount, aRole } from "@/stores/fixtures";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { UserStore } from "@/stores/users/UserStore";
import { computePermissions } from "./computePermissions";
import { PermissionStore } from "./PermissionStore";
import { hasHigherRole } from "./roleOrder";

const { VIEW_CHANNEL: VIEW, SEND_MESSAGES: SEND, KICK_MEMBERS: KICK, ADMINISTRATOR: ADMIN } = Permissions;

const GUILD = "100";
const OWNER = "1";
const ME = "2";
const STRANGER = "9";

/**
 * Permissions travel as decimal strings on the wire, so the bigint is converted here.
 */
const role = (id: string, permissions: bigint, position = 1): Role =>
  aRole(id, { permissions: String(permissions), position });
const overwrite = (id: string, allow: bigint, deny: bigint): Overwrite => ({
  id,
  type: id === ME ? 1 : 0,
  allow: String(allow),
  deny: String(deny),
});

interface Case {
  /**
   * The user whose permissions are computed, `ME` if left out. The signed-in account stays `ME`
   * either way.
   */
  as?: string;
  guild?: Partial<Guild>;
  roles: Role[];
  mine?: string[];
  overwrites?: Overwrite[];
  /**
   * Matters only together with `mfa_level: 1` in `guild`, since otherwise no second factor is
   * required.
   */
  hasMfa?: boolean;
}

const open = ({ guild, roles, mine = [], overwrites = [], hasMfa = false }: Case) => {
  const full = aGuild(GUILD, {
    properties: { owner_id: OWNER, ...guild },
    roles,
    members: [aMember(ME, mine), aMember(OWNER)],
    channels: [aChannel("200", { guild_id: GUILD, permission_overwrites: overwrites })],
  });
  // The account comes first and the rebuild last: `rebuildPermissions` stores nothing without a
  // current user, and it reads the guild, member and channels that the calls between them load.
  actAs(anAccount(ME, { mfa_enabled: hasMfa }));
  GuildStore.handleGuildCreate(full);
  GuildMemberStore.handleGuildCreate(full);
  ChannelStore.handleGuildCreate(full);
  PermissionStore.rebuildPermissions();
};

const accountStores = [UserStore, GuildStore, GuildMemberStore, ChannelStore, PermissionStore];
const empty = () => {
  for (const store of accountStores) store.reset();
};
beforeEach(empty);
afterAll(empty);

const everyone = role(GUILD, VIEW | SEND, 0);

// Take the member of roles 11 and 12: the start is VIEW | SEND, the denial from 12 leaves VIEW,
// then the allowance from 11 adds SEND again. Denials are removed before allowances are added
// within one step, so the order of the roles doesn't matter.
test.each<[string, Case, bigint]>([
  [
    "a member has the permissions of @everyone and of all their roles",
    { roles: [everyone, role("11", KICK)], mine: ["11"] },
    VIEW | SEND | KICK,
  ],
  ["a role that the member doesn't have adds nothing", { roles: [everyone, role("11", KICK)] }, VIEW | SEND],
  ["without an @everyone role, members have the default permissions", { roles: [] }, DEFAULT_PERMISSIONS],
  [
    "the owner has all permissions, whatever a channel denies",
    { as: OWNER, roles: [everyone], overwrites: [overwrite(GUILD, 0n, VIEW)] },
    ALL_PERMISSIONS,
  ],
  [
    "an administrator has all permissions, whatever a channel denies",
    { roles: [everyone, role("11", ADMIN)], mine: ["11"], overwrites: [overwrite(GUILD, 0n, VIEW)] },
    ALL_PERMISSIONS,
  ],
  [
    "a channel can deny a permission to @everyone",
    { roles: [everyone], overwrites: [overwrite(GUILD, 0n, SEND)] },
    VIEW,
  ],
  [
    "if a channel allows a permission to one role and denies it to another, a member of both has it",
    {
      roles: [everyone, role("11", 0n), role("12", 0n)],
      mine: ["11", "12"],
      overwrites: [overwrite("11", SEND, 0n), overwrite("12", 0n, SEND)],
    },
    VIEW | SEND,
  ],
  [
    "a channel's overwrite for the member outweighs those for their roles",
    {
      roles: [everyone, role("11", 0n)],
      mine: ["11"],
      overwrites: [overwrite("11", KICK, 0n), overwrite(ME, 0n, KICK | SEND)],
    },
    VIEW,
  ],
  [
    "a user whose member isn't loaded has the permissions of @everyone",
    { as: STRANGER, roles: [everyone, role("11", KICK)], overwrites: [overwrite(GUILD, 0n, SEND)] },
    VIEW,
  ],
  [
    "if the community requires two-factor authentication, a user without it has no moderation permissions",
    { guild: { mfa_level: 1 }, roles: [everyone, role("11", KICK)], mine: ["11"] },
    VIEW | SEND,
  ],
  [
    "if the community requires two-factor authentication, a user with it has moderation permissions",
    { guild: { mfa_level: 1 }, roles: [everyone, role("11", KICK)], mine: ["11"], hasMfa: true },
    VIEW | SEND | KICK,
  ],
])("%s", (_, world, expected) => {
  open(world);
  const channel = ChannelStore.getChannel("200")!;
  expect(computePermissions(world.as ?? ME, channel)).toBe(expected);
  // `PermissionStore` holds only the signed-in user's permissions, so cases with `as` skip this.
  // For a channel without overwrites the store reuses the guild's result, and this check covers
  // that shortcut too.
  if (!world.as) expect(PermissionStore.getChannelPermissions("200")).toBe(expected);
});

test("the roles and overwrites of a preview replace the real ones", () => {
  open({ roles: [everyone, role("11", KICK)], mine: ["11"] });
  const preview = {
    roles: new Map([["11", { permissions: 0n }]]),
    overwrites: new Map([[ME, { allow: 0n, deny: SEND }]]),
  };
  // The previewed role 11 no longer grants KICK, which leaves VIEW | SEND, and the previewed
  // overwrite for the member then removes SEND.
  expect(computePermissions(ME, ChannelStore.getChannel("200")!, preview)).toBe(VIEW);
});

test("owners rank highest, other members by their highest role", () => {
  open({ roles: [everyone, role("11", 0n, 1), role("12", 0n, 2)], mine: ["12"] });
  const guild = GuildStore.getGuild(GUILD) as GuildRecord;
  GuildMemberStore.handleMemberAdd({ ...aMember("3", ["11"]), guild_id: GUILD });
  GuildMemberStore.handleMemberAdd({ ...aMember("4", ["12", "11"]), guild_id: GUILD });
  const above = (a: string, b: string) => hasHigherRole(guild, a, b);
  // `ME` has position 2 against 1 for member 3, but ties with member 4, and a tie isn't higher. A
  // user without a loaded member counts as -1 when compared against, and never outranks anyone.
  expect([above(ME, "3"), above(ME, "4"), above(OWNER, ME), above("3", STRANGER), above(STRANGER, "3")]).toEqual([
    true,
    false,
    true,
    true,
    false,
  ]);
});

test("a changed role updates the permissions in every channel at once", () => {
  // The overwrite hides the channel from role 11 at first. Once that role is an administrator,
  // overwrites are skipped.
  open({ roles: [everyone, role("11", KICK)], mine: ["11"], overwrites: [overwrite("11", 0n, VIEW)] });
  GuildStore.handleGuildRoleUpdate({ guild_id: GUILD, role: role("11", ADMIN) });
  // Must follow the role update, because it reads the roles from `GuildStore`.
  PermissionStore.handleGuild(GUILD);
  expect(PermissionStore.can(VIEW, { channelId: "200" })).toBe(true);
});
