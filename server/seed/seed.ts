import type { Id } from "../../src/core/wire/common.ts";
import type { Presence } from "../../src/core/wire/users.ts";
import { state } from "../state.ts";
import { enterVoice, liveOn } from "./alive.ts";
import { buildDawnPatrol } from "./dawnPatrol.ts";
import { buildNeighbours, leaveNews } from "./neighbours.ts";
import { invitePeople, type People, paintBanner } from "./people.ts";
import { liveAlong, status } from "./privateLife.ts";

/** Seeds users and guilds, with the same ids on every start. */
export async function seed(): Promise<void> {
  if (state.users.size > 0) return;
  const people = invitePeople();
  for (const [id, seed] of [
    [people.juno, 5],
    [people.alma, 17],
  ] as const)
    state.accounts.get(id)!.user.banner = paintBanner(id, seed);
  const patrol = await buildDawnPatrol(people);
  const neighbours = buildNeighbours(people);
  await liveAlong(people, patrol, neighbours);
  leaveNews(neighbours, people);
  wakeUp(people);
  enterVoice(people.juno, patrol.channels.checkIn, { self_video: true });
  enterVoice(people.tomas, patrol.channels.checkIn, { self_mute: true });
  liveOn(people, patrol);
}

function wakeUp({ juno, tomas, mira, pell, forecast }: People): void {
  const is = (id: Id, how: Presence["status"], text?: string) =>
    state.presences.set(id, { status: how, afk: false, mobile: false, custom_status: text ? status(text) : null });
  is(juno, "dnd", "In the car");
  is(tomas, "online", "Out there");
  is(mira, "idle");
  is(pell, "online", "Waxing");
  is(forecast, "online");
}
