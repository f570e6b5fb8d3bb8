import type { Id, Presence } from "../../src/core/wire.ts";
import { state } from "../state.ts";
import { buildDawnPatrol } from "./dawnPatrol.ts";
import { buildNeighbours, leaveNews } from "./neighbours.ts";
import { invitePeople, type People, paintBanner } from "./people.ts";
import { liveAlong, status } from "./privateLife.ts";

/** Fills the platform with people and places: the same ones every time, so that addresses stay good. */
export async function furnish(): Promise<void> {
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
  const { guild } = patrol.community;
  join(people.juno, guild.id, patrol.rooms.checkIn.channel.id, { self_video: true });
  join(people.tomas, guild.id, patrol.rooms.checkIn.channel.id, { self_mute: true });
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

const join = (user_id: Id, guild_id: Id, channel_id: Id, more = {}) =>
  state.voice.set(`scripted-${user_id}`, {
    guild_id,
    channel_id,
    user_id,
    connection_id: `scripted-${user_id}`,
    self_mute: false,
    self_deaf: false,
    self_video: false,
    self_stream: false,
    viewer_stream_key: null,
    mute: false,
    deaf: false,
    is_mobile: false,
    ...more,
  });
