import { autorun } from "mobx";
import type { Id, Member, Presence } from "@/core/wire";
import { aGuild, aMember, anAccount } from "@/stores/fixtures";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { PresenceStore } from "@/stores/presence/PresenceStore";
import { UserStore } from "@/stores/users/UserStore";
import { type Measure, measureMemory } from "./Measure.ts";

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

/** Members as they come over the gateway, a thousand at a time. */
function* receiveMembers(): Generator<Member[]> {
  for (let start = 0; start < MEMBERS; start += 1000) {
    const members = Array.from({ length: 1000 }, (_, index) => aMember(idOf(start + index), [GUILD]));
    yield JSON.parse(JSON.stringify(members));
  }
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
