import type { Id } from "../../src/core/wire/common.ts";
import { addChannel, DM, GROUP_DM } from "../channels/storedChannels.ts";
import { fixedId, isoTime } from "../ids.ts";
import { type Account, type StoredChannel, type StoredGuild, state } from "../state.ts";
import { guildSettingsOf } from "../users/accounts.ts";
import type { DawnPatrol } from "./dawnPatrol.ts";
import { chatter, MINUTE, photo, said } from "./messages.ts";
import { BEGINNING, foundingId, type People } from "./people.ts";

const accountOf = (id: Id): Account => state.accounts.get(id)!;

const SMALL_TALK = [
  ["you around?", "always", "coffee?", "always"],
  ["did you take my {jumper|charger|good pen}", "define take", "..."],
  ["home safe?", "yes, thanks for driving", "any time"],
  ["what was that song {yesterday|in the car}", "no idea, but it goes *da da daaa*", "helpful"],
  ["I'm {five|ten|fifteen} minutes late", "so twenty", "so twenty"],
];

function befriend(one: Id, other: Id, type: 1 | 4 = 1): void {
  const since = isoTime(BEGINNING + 90_000 * MINUTE);
  accountOf(one).relationships.set(other, { type, since, nickname: null });
  accountOf(other).relationships.set(one, { type: type === 4 ? 3 : 1, since, nickname: null });
}

function open(type: 1 | 3, people: Id[], more = {}): StoredChannel {
  const channel = addChannel({ id: foundingId(), type, ...more }, people);
  for (const id of people) accountOf(id).openDms.add(channel.record.id);
  return channel;
}

/** Friends, DMs and settings of the seeded accounts. */
export async function seedPrivateChannels(
  people: People,
  patrol: DawnPatrol,
  neighbours: StoredGuild[],
): Promise<void> {
  const { alma, juno, tomas, mira, pell, otis, wren, sol, ines, kaia, rex } = people;
  for (const id of [juno, tomas, mira, pell, otis, wren]) befriend(alma, id);
  for (const id of [tomas, pell, ines]) befriend(juno, id);
  befriend(kaia, alma, 4);
  befriend(alma, sol, 4);
  accountOf(alma).relationships.set(rex, { type: 2, since: isoTime(BEGINNING), nickname: null });

  const past = (friend: Id, days: number) => {
    const channel = open(DM, [alma, friend]);
    chatter(channel, [alma, friend], SMALL_TALK, days + 3, 3);
    return channel;
  };
  const withWren = past(wren, 6);
  const picture = await photo(withWren, "you.jpg", {
    seed: 52,
    width: 1200,
    height: 800,
    sky: ["#f0c38f", "#f7e3c4"],
    clouds: "#ffffff",
    sun: { x: 0.42, y: 0.3, color: "#fff3d6" },
    water: ["#d9b48a", "#6a7f86", "#fffaf0"],
  });
  said(withWren, wren, 60 * 40, "", { attachments: [picture] });
  said(past(otis, 9), otis, 60 * 31, "ok see you there");
  said(past(pell, 3), pell, 60 * 20, "Your blank arrives this week. Clear some floor.");
  const withTomas = past(tomas, 5);
  said(withTomas, tomas, 60 * 9, "Sent you the tide table for the trip.");
  said(withTomas, alma, 60 * 9 - 4, "thanks!");
  const carPool = open(GROUP_DM, [alma, juno, pell], { name: "Car pool", owner_id: juno });
  said(carPool, juno, 60 * 8, "Seats: three people, two boards, one dog.");
  said(carPool, pell, 60 * 8 - 6, "The dog gets the front seat, I assume");
  const withJuno = past(juno, 12);
  said(withJuno, juno, 60 * 5, "In the car in ten");
  const withMira = past(mira, 8);

  // Everything up to here has been read; what follows is new.
  for (const id of [alma, juno]) readEverything(accountOf(id));
  said(withMira, mira, 26, "did you see the forecast?");
  said(withMira, mira, 25, "tell me you saw the forecast");

  const account = accountOf(alma);
  account.pinnedDms = [withMira.record.id, withJuno.record.id];
  account.notes.set(juno, "Owes me a leash. Or I owe her one.");
  account.settings.custom_status = status("Watching the swell");
  account.settings.guild_positions = [patrol.guild, ...neighbours].map(({ record: guild }) => guild.id);
  const inFolder = neighbours.slice(4).map(({ record: guild }) => guild.id);
  account.settings.guild_folders = [
    ...account.settings.guild_positions
      .filter((id) => !inFolder.includes(id))
      .map((id) => ({ id: null, name: null, color: null, guild_ids: [id] })),
    { id: "1", name: "Town", color: 0x4641d9, guild_ids: inFolder },
  ];
  const quiet = { collapsed: false, message_notifications: 3 as const, muted: false, mute_config: null };
  guildSettingsOf(account, patrol.guild.record.id).channel_overrides = {
    [patrol.channels.offTopic.record.id]: { ...quiet, channel_id: patrol.channels.offTopic.record.id, muted: true },
    [patrol.archive]: { ...quiet, channel_id: patrol.archive, collapsed: true },
  };
  accountOf(juno).settings.custom_status = status("In the car");

  const { announcements, tides, boards, trips } = patrol.channels;
  for (const [channel, minutes] of [
    [announcements, 300],
    [tides, 33],
    [boards, 60],
    [trips, 80],
  ] as const)
    readUntil(account, channel, minutes);
}

export const status = (text: string) => ({
  text,
  expires_at: null,
  emoji_id: null,
  emoji_name: null,
  emoji_animated: null,
});

function readEverything(account: Account): void {
  for (const channel of state.channels.values())
    if (channel.messages.length > 0) read(account, channel, channel.messages.at(-1)!.id);
}

const readUntil = (account: Account, channel: StoredChannel, minutesAgo: number): void =>
  read(account, channel, fixedId(Date.now() - minutesAgo * MINUTE, 0));

function read(account: Account, { record: channel }: StoredChannel, last_message_id: Id): void {
  const { id, last_pin_timestamp } = channel;
  account.readStates.set(id, { id, last_message_id, mention_count: 0, last_pin_timestamp });
}
