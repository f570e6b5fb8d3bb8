import { autorun, runInAction } from "mobx";
import { eventTable } from "@/app/dispatch/table";
import type { Id } from "@/core/wire/common";
import type { MemberListUpdate } from "@/core/wire/events";
import type { Member } from "@/core/wire/guilds";
import type { Presence } from "@/core/wire/users";
import { aGuild, aMember, anAccount } from "@/stores/fixtures";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { MemberSidebarStore } from "@/stores/members/MemberSidebarStore";
import { PresenceStore } from "@/stores/presence/PresenceStore";
import { UserStore } from "@/stores/users/UserStore";
import { type Measure, measureMemory, takeTurns } from "./Measure.ts";

const MEMBERS = 100_000;
const ONLINE = 10_000;
const ON_SCREEN = 100;
const CHANGES = 20_000;
const GUILD = "1586000000000000000";

const idOf = (index: number): Id => String(BigInt(GUILD) + BigInt(index + 1));
const presenceOf = (index: number, status: Presence["status"]): Presence => ({
  guild_id: GUILD,
  user: { id: idOf(index) },
  status,
  afk: false,
  mobile: false,
  custom_status: null,
});

/** Yields the members as they arrive over the gateway, a thousand at a time. */
function* receiveMembers(): Generator<Member[]> {
  for (let start = 0; start < MEMBERS; start += 1000) {
    const members = Array.from({ length: 1000 }, (_, index) => aMember(idOf(start + index), [GUILD]));
    yield JSON.parse(JSON.stringify(members));
  }
}

/** A member list update with the rows on screen. The member in row `idler` is idle, all others are online. */
function listRows(idler: number): MemberListUpdate {
  const items = Array.from({ length: ON_SCREEN }, (_, row) => {
    const presence = presenceOf(row, row === idler ? "idle" : "online");
    return { member: { ...aMember(idOf(row), [GUILD]), presence } };
  });
  return {
    guild_id: GUILD,
    id: "everyone",
    channel_id: "1",
    member_count: MEMBERS,
    online_count: ONLINE,
    groups: [{ id: "online", count: ONLINE }],
    ops: [{ op: "SYNC", range: [0, ON_SCREEN - 1], items }],
  };
}

export const measures: Measure[] = [
  {
    name: "one change of presence in a community of 100,000, of whom 10,000 are online",
    baseline: "0.1 ms",
    goal: 1,
    async run() {
      const members = Array.from({ length: ONLINE }, (_, index) => aMember(idOf(index)));
      UserStore.handleConnectionOpen({ user: anAccount(idOf(MEMBERS)), users: [] });
      PresenceStore.handleConnectionOpen({
        guilds: [aGuild(GUILD, { members })],
        presences: members.map((_, index) => presenceOf(index, "online")),
      });
      for (let index = 0; index < ON_SCREEN; index++) autorun(() => PresenceStore.getStatus(idOf(index)));
      autorun(() => PresenceStore.getPresenceCount(GUILD));
      const start = performance.now();
      for (let change = 0; change < CHANGES; change++) {
        PresenceStore.handlePresenceUpdate(presenceOf(change % ONLINE, change < ONLINE ? "offline" : "idle"));
      }
      return { measured: (performance.now() - start) / CHANGES, baseline: 0.1 };
    },
  },
  {
    name: "the same with the list of members on screen, whose hundred rows come anew",
    baseline: "0.1 ms",
    goal: 1,
    async run() {
      const texts = Array.from({ length: ON_SCREEN }, (_, idler) => JSON.stringify(listRows(idler)));
      let rows: MemberListUpdate;
      const receive = (change: number) => {
        rows = JSON.parse(texts[change % ON_SCREEN]!);
      };
      const apply = (change: number) =>
        runInAction(() => {
          PresenceStore.handlePresenceUpdate(presenceOf(change % ON_SCREEN, "idle"));
          for (const hear of eventTable.GUILD_MEMBER_LIST_UPDATE!) hear(rows);
        });
      receive(0);
      apply(0);
      for (let row = 0; row < ON_SCREEN; row++) {
        autorun(() => {
          const item = MemberSidebarStore.getList("1")?.items.get(row);
          const member = item && "userId" in item ? GuildMemberStore.getMember(GUILD, item.userId) : undefined;
          return [member?.nick, member?.getColorString()];
        });
      }
      takeTurns(1000, apply, receive); // warm-up: compiles the code
      return { ...takeTurns(1000, apply, receive), baseline: 0.1 };
    },
  },
  {
    name: "memory of 100,000 members",
    baseline: "the same JSON as plain objects",
    goal: 1.5,
    async run() {
      const baseline = measureMemory(() => [...receiveMembers()]);
      const measured = measureMemory(() => {
        for (const members of receiveMembers()) {
          GuildMemberStore.handleMembersChunk({ guild_id: GUILD, members, chunk_index: 0, chunk_count: 1 });
        }
        return GuildMemberStore;
      });
      return { measured, baseline };
    },
  },
];
