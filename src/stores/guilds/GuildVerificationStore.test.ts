import { reaction } from "mobx";
import { afterEach, expect, test, vi } from "vitest";
import { timestampToSnowflake } from "@/core/api/snowflake";
import { actAs, aGuild, aMember, anAccount } from "@/stores/fixtures";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { UserStore } from "@/stores/users/UserStore";
import { GuildStore } from "./GuildStore";
import { GuildVerificationStore } from "./GuildVerificationStore";

const NOW = Date.UTC(2026, 0, 1);
const MINUTE = 60_000;
const GUILD = "100";

function enter({ age = 60, account = {}, member = {}, guild = {}, roles = [] as string[] }) {
  vi.useFakeTimers({ now: NOW });
  const id = timestampToSnowflake(NOW - age * MINUTE);
  const joined_at = new Date(NOW - 60 * MINUTE).toISOString();
  actAs(anAccount(id, { verified: true, ...account }));
  const community = aGuild(GUILD, { properties: guild, members: [aMember(id, roles, { joined_at, ...member })] });
  GuildStore.handleGuildCreate(community);
  GuildMemberStore.handleGuildCreate(community);
}

afterEach(() => {
  for (const store of [GuildStore, GuildMemberStore, UserStore]) store.reset();
  vi.useRealTimers();
});

const until = (minutes: number) => new Date(NOW + minutes * MINUTE).toISOString();

test.each([
  ["verification level 4, with a phone number", { guild: { verification_level: 4 }, account: { phone: "+43" } }, null],
  ["verification level 4, without a phone number", { guild: { verification_level: 4 } }, "NO_PHONE_NUMBER"],
  [
    "verification level 3, joined nine minutes ago",
    { guild: { verification_level: 3 }, member: { joined_at: until(-9) } },
    "NOT_MEMBER_LONG_ENOUGH",
  ],
  ["verification level 2, with a new account", { guild: { verification_level: 2 }, age: 4 }, "ACCOUNT_TOO_NEW"],
  [
    "verification level 2, with a new account that has a role",
    { guild: { verification_level: 2 }, age: 4, roles: ["7"] },
    null,
  ],
  [
    "verification level 1, with an unverified email address",
    { guild: { verification_level: 1 }, account: { verified: false } },
    "UNVERIFIED_EMAIL",
  ],
  ["verification level 0, without an email address", { account: { email: null } }, null],
  ["during a timeout", { member: { communication_disabled_until: until(1) }, roles: ["7"] }, "TIMED_OUT"],
  ["after a timeout", { member: { communication_disabled_until: until(-1) } }, null],
  ["while staff has disabled sending", { guild: { disabled_operations: 16 }, roles: ["7"] }, "SEND_MESSAGE_DISABLED"],
])("%s: the barrier to writing is $2", (_, situation, reason) => {
  enter(situation);
  expect(GuildVerificationStore.getBarrier(GUILD)?.reason ?? null).toBe(reason);
});

test("a timed-out user can write and join calls the moment the timeout ends, even after 40 days", () => {
  enter({ member: { communication_disabled_until: until(60 * 24 * 40) } });
  const heard: boolean[] = [];
  const stop = reaction(
    () => !GuildVerificationStore.getBarrier(GUILD) && !GuildMemberStore.isUserTimedOut(GUILD, UserStore.currentUserId),
    (mayWrite) => heard.push(mayWrite),
  );
  vi.advanceTimersByTime(60 * 24 * 40 * MINUTE - 1);
  expect(heard).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(heard).toEqual([true]);
  stop();
});
