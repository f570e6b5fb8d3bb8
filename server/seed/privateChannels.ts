/*
 * Gives the seeded accounts their private side: relationships, direct messages, read states,
 * settings and a scheduled message. The order of the steps decides what looks unread. Old talk
 * comes first, then every channel that exists is marked as read for Alma and Juno, and after that
 * new messages arrive and a few read markers are set back in time. The guilds passed in must
 * therefore be complete, and the accounts must exist.
 */
import { RelationshipType } from "../../src/core/api/constants.ts";
import type { Id } from "../../src/core/wire/common.ts";
import { addChannel, DM, GROUP_DM } from "../channels/storedChannels.ts";
import { fixedId, isoTime, newId } from "../ids.ts";
import { momentIn, schedule } from "../messages/schedule.ts";
import { type Account, type StoredChannel, type StoredGuild, state } from "../state.ts";
import { guildSettingsOf } from "../users/accounts.ts";
import type { DawnPatrol } from "./dawnPatrol.ts";
import { addPastMessage, chatter, MINUTE, photo } from "./messages.ts";
import { BEGINNING, nextSeedId, type People } from "./people.ts";
import { FRIEND_TALK } from "./talk/friends.ts";

/**
 * The account must exist already; otherwise the callers fail as soon as they use a field of the
 * result.
 */
const accountOf = (id: Id): Account => state.accounts.get(id)!;

/**
 * Writes both sides of a relationship, since each account keeps its own map.
 */
function befriend(one: Id, other: Id, type: 1 | 4 = RelationshipType.FRIEND): void {
  const since = isoTime(BEGINNING + 90_000 * MINUTE);
  accountOf(one).relationships.set(other, { type, since, nickname: null });
  // Friendship is the same on both sides, while an outgoing request of `one` must show up as an
  // incoming one for `other`.
  const otherType = type === RelationshipType.FRIEND ? type : RelationshipType.INCOMING_REQUEST;
  accountOf(other).relationships.set(one, { type: otherType, since, nickname: null });
}

function open(type: 1 | 3, people: Id[], more = {}): StoredChannel {
  const channel = addChannel({ id: nextSeedId(), type, ...more }, people);
  // Opens the conversation for all the people in it, not only for the one who started it.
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
  // Kaia asks Alma, so Alma sees an incoming request; the next line gives her an outgoing one.
  befriend(kaia, alma, RelationshipType.OUTGOING_REQUEST);
  befriend(alma, sol, RelationshipType.OUTGOING_REQUEST);
  // Set directly instead of through `befriend`, because a block is recorded only on the side of
  // the person who blocks.
  accountOf(alma).relationships.set(rex, { type: RelationshipType.BLOCKED, since: isoTime(BEGINNING), nickname: null });

  // The generated talk ends four days ago, so it lies before the messages added below, the oldest
  // of which is 40 hours old.
  const past = (friend: keyof typeof FRIEND_TALK) => {
    const channel = open(DM, [alma, people[friend]]);
    chatter(channel, [alma, people[friend]], FRIEND_TALK[friend], { daysAgo: 4 });
    return channel;
  };
  const withWren = past("wren");
  const picture = await photo(withWren, "you.jpg", {
    seed: 52,
    width: 1200,
    height: 800,
    sky: ["#f0c38f", "#f7e3c4"],
    clouds: "#ffffff",
    sun: { x: 0.42, y: 0.3, color: "#fff3d6" },
    water: ["#d9b48a", "#6a7f86", "#fffaf0"],
  });
  addPastMessage(withWren, wren, 60 * 40, "", { attachments: [picture] });
  addPastMessage(past("otis"), otis, 60 * 31, "ok see you there");
  addPastMessage(past("pell"), pell, 60 * 20, "Your blank arrives this week. Clear some floor.");
  const withTomas = past("tomas");
  addPastMessage(withTomas, tomas, 60 * 9, "Sent you the tide table for the trip.");
  // 536 minutes ago, which is four minutes after the message it answers.
  addPastMessage(withTomas, alma, 60 * 9 - 4, "thanks!");
  const carPool = open(GROUP_DM, [alma, juno, pell], { name: "Car pool", owner_id: juno });
  addPastMessage(carPool, juno, 60 * 8, "Seats: three people, two boards, one dog.");
  addPastMessage(carPool, pell, 60 * 8 - 6, "The dog gets the front seat, I assume");
  const withJuno = past("juno");
  addPastMessage(withJuno, juno, 60 * 5, "In the car in ten");
  const withMira = past("mira");

  // The messages that are added after this stay unread.
  for (const id of [alma, juno]) readEverything(accountOf(id));
  addPastMessage(withMira, mira, 26, "did you see the forecast?");
  addPastMessage(withMira, mira, 25, "tell me you saw the forecast");
  // Puts "invite." before the host in `state.origin`. The path is the vanity code that
  // `buildPublicGuilds` makes from the name "Bird Count". That guild has index 14, and 14 % 7 is
  // 0, so it is not one of those left without a code.
  addPastMessage(
    withMira,
    mira,
    23,
    `also, we need more eyes on Sunday ${state.origin.replace("//", "//invite.")}/bird-count`,
  );

  const account = accountOf(alma);
  account.pinnedDms = [withMira.record.id, withJuno.record.id];
  account.notes.set(juno, "Owes me a leash. Or I owe her one.");
  account.settings.custom_status = status("Watching the swell");
  account.settings.guild_positions = [patrol.guild, ...neighbours].map(({ record: guild }) => guild.id);
  // The fifth neighbour and those after it go into the folder. The others stand alone, each in an
  // entry without id or name, so every guild appears exactly once.
  const inFolder = neighbours.slice(4).map(({ record: guild }) => guild.id);
  account.settings.guild_folders = [
    ...account.settings.guild_positions
      .filter((id) => !inFolder.includes(id))
      .map((id) => ({ id: null, name: null, color: null, guild_ids: [id] })),
    { id: "1", name: "Town", color: 0x4641d9, guild_ids: inFolder },
  ];
  // Shared defaults; each override below changes just the one field it is about.
  const quiet = { collapsed: false, message_notifications: 3 as const, muted: false, mute_config: null };
  guildSettingsOf(account, patrol.guild.record.id).channel_overrides = {
    [patrol.channels.offTopic.record.id]: { ...quiet, channel_id: patrol.channels.offTopic.record.id, muted: true },
    [patrol.archive]: { ...quiet, channel_id: patrol.archive, collapsed: true },
  };
  accountOf(juno).settings.custom_status = status("In the car");

  const { announcements, tides, boards, trips } = patrol.channels;
  // Runs after `readEverything` and replaces its markers with earlier ones, so that messages
  // younger than these minutes count as unread.
  for (const [channel, minutes] of [
    [announcements, 300],
    [tides, 33],
    [boards, 60],
    [trips, 80],
  ] as const)
    readUntil(account, channel, minutes);

  // Takes the first pinned message, so the tides channel must already hold one.
  const report = tides.messages.find(({ pinned }) => pinned)!;
  account.savedMessages.set(report.id, report.channel_id);
  scheduleForTomorrow(account, trips, "Last call for the May weekend: I'm booking the campsite tonight.");
}

function scheduleForTomorrow(account: Account, channel: StoredChannel, content: string): void {
  // Joins tomorrow's date in UTC to a fixed hour. Whatever the time is now, the result lies
  // between 16 and 40 hours ahead, so it is never in the past.
  const local = `${isoTime(Date.now() + 24 * 60 * MINUTE).slice(0, 10)}T16:00`;
  const view = {
    id: newId(),
    created_at: isoTime(),
    channel_id: channel.record.id,
    ...momentIn({ scheduled_local_at: local, timezone: "UTC" }),
    payload: { content, flags: 0, attachments: [] },
    status: "pending" as const,
  };
  schedule(account, channel, { view, input: { content }, userId: account.user.id });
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

/**
 * The marker is an id made from a point in time and need not belong to a message.
 */
const readUntil = (account: Account, channel: StoredChannel, minutesAgo: number): void =>
  read(account, channel, fixedId(Date.now() - minutesAgo * MINUTE, 0));

/**
 * Replaces the whole read state, so earlier mentions are cleared and the latest pin counts as
 * seen.
 */
function read(account: Account, { record: channel }: StoredChannel, last_message_id: Id): void {
  const { id, last_pin_timestamp } = channel;
  account.readStates.set(id, { id, last_message_id, mention_count: 0, last_pin_timestamp });
}
