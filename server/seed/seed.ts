/*
 * Runs the whole seeding in the order that its parts depend on. Users come first because
 * everything else refers to their ids, and the guilds come before the private channels, which mark
 * what exists as read. The unread messages and the public guilds follow after that step.
 * Presences, voice and the simulation come last, when the people and channels they use are in
 * place.
 */
import type { Id } from "../../src/core/wire/common.ts";
import type { Presence } from "../../src/core/wire/users.ts";
import { state } from "../state.ts";
import { buildDawnPatrol } from "./dawnPatrol.ts";
import { buildOtherGuilds, seedUnreads } from "./otherGuilds.ts";
import { addSeedUsers, type People, paintBanner } from "./people.ts";
import { seedPrivateChannels, status } from "./privateChannels.ts";
import { buildPublicGuilds } from "./publicGuilds.ts";
import { enterVoice, startSimulation } from "./simulation.ts";

/** Seeds users and guilds, with the same ids on every start. */
export async function seed(): Promise<void> {
  // Does nothing if there are users already, so existing data is neither doubled nor overwritten.
  if (state.users.size > 0) return;
  const people = addSeedUsers();
  for (const [id, seed] of [
    [people.juno, 5],
    [people.alma, 17],
    [people.wren, 23],
  ] as const)
    state.accounts.get(id)!.user.banner = paintBanner(id, seed);
  const patrol = await buildDawnPatrol(people);
  const neighbours = buildOtherGuilds(people);
  await seedPrivateChannels(people, patrol, neighbours);
  // Must stay below `seedPrivateChannels`, or Alma would have read these messages too.
  seedUnreads(neighbours, people);
  buildPublicGuilds(people);
  seedPresences(people);
  enterVoice(people.juno, patrol.channels.checkIn);
  enterVoice(people.tomas, patrol.channels.checkIn, { self_mute: true });
  startSimulation(people, patrol);
}

function seedPresences({ juno, tomas, mira, pell, forecast }: People): void {
  // Without a text the custom status is `null`, not an empty status. People who are not named
  // below get no entry here.
  const is = (id: Id, how: Presence["status"], text?: string) =>
    state.presences.set(id, { status: how, afk: false, mobile: false, custom_status: text ? status(text) : null });
  is(juno, "dnd", "In the car");
  is(tomas, "online", "Out there");
  is(mira, "idle");
  is(pell, "online", "Waxing");
  is(forecast, "online");
}
