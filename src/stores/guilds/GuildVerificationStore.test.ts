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
  ["level 4 with a phone", { guild: { verification_level: 4 }, account: { phone: "+43" } }, null],
  ["level 4 without one", { guild: { verification_level: 4 } }, "NO_PHONE_NUMBER"],
  [
    "level 3 and just joined",
    { guild: { verification_level: 3 }, member: { joined_at: until(-9) } },
    "NOT_MEMBER_LONG_ENOUGH",
  ],
  ["level 2 and a new account", { guild: { verification_level: 2 }, age: 4 }, "ACCOUNT_TOO_NEW"],
  ["the same with a role", { guild: { verification_level: 2 }, age: 4, roles: ["7"] }, null],
  [
    "level 1 without a proven address",
    { guild: { verification_level: 1 }, account: { verified: false } },
    "UNVERIFIED_EMAIL",
  ],
  ["level 0 without an address", { account: { email: null } }, null],
  ["a timeout", { member: { communication_disabled_until: until(1) }, roles: ["7"] }, "TIMED_OUT"],
  ["a timeout that is over", { member: { communication_disabled_until: until(-1) } }, null],
  ["sending switched off", { guild: { disabled_operations: 16 }, roles: ["7"] }, "SEND_MESSAGE_DISABLED"],
])("%s", (_, situation, reason) => {
  enter(situation);
  expect(GuildVerificationStore.getBarrier(GUILD)?.reason ?? null).toBe(reason);
});

test("whoever waits may write and join calls the moment the wait is over, however long it was", () => {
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
