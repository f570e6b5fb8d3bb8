/*
 * Builds one detailed guild by hand: roles and members, then channels, then emoji and stickers,
 * then messages. The order matters, because later steps use the ids of earlier ones: overwrites
 * name a role, channels name their category, and message texts mention channels, roles and emoji.
 * Message ages are given in minutes before now, so the conversations look recent whenever the seed
 * runs. The last hour of the tide reports has its own function, and the caller gets back the guild
 * with the channels and ids it may build on.
 */
import { MessageType } from "../../src/core/api/constants.ts";
import { permissionNamesToString } from "../../src/core/api/Permissions.ts";
import type { Overwrite } from "../../src/core/wire/channels.ts";
import type { Id } from "../../src/core/wire/common.ts";
import { addChannel, CATEGORY, LINK, TEXT, VOICE } from "../channels/storedChannels.ts";
import { addGuild, addMember, addRole } from "../guilds/guilds.ts";
import { isoTime, newId, timeOf } from "../ids.ts";
import { storeAvatar, storeDrawing } from "../media/files.ts";
import { addMessage } from "../messages/storedMessages.ts";
import { type StoredChannel, type StoredGuild, state } from "../state.ts";
import { seedAdultChannel, seedMedia } from "./media.ts";
import { addPastMessage, chatter, clip, MINUTE, photo, pinned, reacted, replyTo, surf } from "./messages.ts";
import { BEGINNING, nextSeedId, type People } from "./people.ts";
import { drawLetters, type Scene } from "./scenes.ts";
import { SHAPES } from "./shapes.ts";
import { BOARD_TALK, OFF_TOPIC_TALK, PORTUGAL_TALK, TIDE_TALK, TRIP_TALK } from "./talk/dawnPatrol.ts";

/**
 * What the caller gets to continue with. Channels are whole stored objects, while the archive and
 * the roles are ids.
 */
export interface DawnPatrol {
  guild: StoredGuild;
  channels: Record<"announcements" | "tides" | "boards" | "trips" | "photos" | "offTopic" | "checkIn", StoredChannel>;
  /**
   * The id of the category, not of the trip channel inside it.
   */
  archive: Id;
  roles: { captain: Id; driver: Id };
}

/**
 * Scenes are plain data that the photo helper receives together with a file name. This one is
 * posted in the tide reports, followed by the dusk and the lagoon.
 */
const CLIFF: Scene = {
  seed: 3,
  width: 1200,
  height: 800,
  sky: ["#1f3c5e", "#4d86ad", "#f3b183", "#f7cfa0"],
  clouds: "#ffd9b8",
  sun: { x: 0.7, y: 0.5, color: "#ffe2b8" },
  water: ["#c98f76", "#1b3652", "#ffdcb0"],
  hills: ["#132238"],
};
const DUSK: Scene = {
  seed: 8,
  width: 1200,
  height: 800,
  sky: ["#262a52", "#6d4a86", "#e07a6c", "#f5b48f"],
  clouds: "#ff9f8a",
  sun: { x: 0.3, y: 0.5, color: "#ffd3a8" },
  hills: ["#4a3a6b", "#33284f", "#211a38"],
};
const LAGOON: Scene = {
  seed: 12,
  width: 1200,
  height: 800,
  sky: ["#8ccbd8", "#d9f0f2"],
  clouds: "#ffffff",
  water: ["#7cc3cf", "#1d5c78", "#e9fbff"],
};
/**
 * Higher than it is wide, unlike the other scenes here, so the photos channel also has a portrait
 * picture.
 */
const FOG: Scene = {
  seed: 21,
  width: 1200,
  height: 1500,
  sky: ["#9fb3bd", "#dfe5e3"],
  clouds: "#f4f6f5",
  hills: ["#a9bab9", "#7b9492", "#4e6a68", "#2b4544"],
};
const MOON: Scene = {
  seed: 31,
  width: 1500,
  height: 1000,
  sky: ["#070b1e", "#1b2a52", "#41548a"],
  clouds: "#6f83bd",
  sun: { x: 0.55, y: 0.2, color: "#dfe8ff" },
  water: ["#33456f", "#0a1024", "#c9d6ff"],
};
/**
 * Used twice in the photos channel: as it is for a photo, and with another seed and size for a
 * clip.
 */
const POINT: Scene = {
  seed: 44,
  width: 1800,
  height: 900,
  sky: ["#2f6f9c", "#a9d3df"],
  clouds: "#ffffff",
  water: ["#3f9aa8", "#0e4a5c", "#d8fbf6"],
  hills: ["#0b3a44"],
};

/** Builds the surfers' guild, which users see first. */
export async function buildDawnPatrol(people: People): Promise<DawnPatrol> {
  const { alma, juno, tomas, mira, pell, forecast, otis, wren, sol, ines, crowd } = people;
  // The id is taken before the guild exists, because the path of the icon contains it. It also
  // serves below as the id of the role that everyone has.
  const guild_id = nextSeedId();
  const icon = storeAvatar(`icons/${guild_id}`, drawLetters("DP", ["#4aa3cf", "#2a48a0"]));
  const guild = addGuild({ id: guild_id, name: "Dawn Patrol", owner_id: alma, icon, vanity_url_code: "dawn-patrol" });

  // Hands back just the id, which is what member lists, overwrites and mentions need.
  const role = (name: string, color: number, more = {}) =>
    addRole(guild, { id: nextSeedId(), name, color, ...more }).id;
  const driver = role("Driver", 0x5ab4e8, { mentionable: true });
  const captain = role("Wave captains", 0xf07ab4, {
    hoist: true,
    mentionable: true,
    permissions: permissionNamesToString([
      "MANAGE_MESSAGES",
      "KICK_MEMBERS",
      "MODERATE_MEMBERS",
      "MENTION_EVERYONE",
      "PIN_MESSAGES",
    ]),
  });
  const buoys = role("Buoy reader", 0x4fd1a5);
  const founder = role("Founder", 0xf5b95a);
  // Roles by user id. People who are missing here join with an empty list.
  const roles = new Map([
    [alma, [founder]],
    [juno, [captain, driver]],
    [tomas, [captain, buoys]],
    [pell, [driver]],
  ]);
  // The nickname is the first word of the global name, so these six need a global name before this
  // runs. Everyone else gets null.
  const nicks = new Map(
    [alma, juno, tomas, mira, wren, ines].map((id) => [id, state.users.get(id)!.global_name!.split(" ")[0]!]),
  );
  // Joins lie 9,000 minutes apart, which is six and a quarter days, starting with alma at
  // BEGINNING. The first of the crowd has number 10 and so joins 62.5 days later. Changing the
  // order of this list changes the join dates.
  for (const [number, id] of [alma, juno, tomas, mira, pell, forecast, otis, wren, sol, ines, ...crowd].entries())
    addMember(guild, id, {
      roles: roles.get(id) ?? [],
      nick: nicks.get(id) ?? null,
      joined_at: isoTime(BEGINNING + number * 9_000 * MINUTE),
    });

  // One counter runs through categories and channels alike, so the order of the calls below is the
  // order of the positions: welcome gets 0, announcements 1 and the category after them 2.
  let position = 0;
  // The additional fields are spread last, so a channel can replace the empty overwrites with its
  // own.
  const place = (name: string, type: 0 | 2 | 4 | 998, parent_id: Id | null = null, more = {}) =>
    addChannel({
      id: nextSeedId(),
      guild_id,
      type,
      name,
      parent_id,
      position: position++,
      permission_overwrites: [],
      ...more,
    });
  // An overwrite with the guild's own id applies to the role that everyone has, so this takes away
  // sending but leaves reading.
  const readOnly: Overwrite[] = [
    { id: guild_id, type: 0, allow: "0", deny: permissionNamesToString(["SEND_MESSAGES"]) },
  ];
  // The first entry hides the channel from everyone and the second shows it again to captains,
  // here juno and tomas. Without the second, their role would not open it.
  const captainsOnly: Overwrite[] = [
    { id: guild_id, type: 0, allow: "0", deny: permissionNamesToString(["VIEW_CHANNEL"]) },
    { id: captain, type: 0, allow: permissionNamesToString(["VIEW_CHANNEL"]), deny: "0" },
  ];
  const welcome = place("welcome", TEXT, null, { topic: "Start here.", permission_overwrites: readOnly });
  const announcements = place("announcements", TEXT, null, { permission_overwrites: readOnly });
  // A category has to be placed before its channels, since they take its id as their parent.
  const talk = place("Surf talk", CATEGORY).record.id;
  const tides = place("tide-reports", TEXT, talk, { topic: "Buoys, charts and honest guesses. Post before 7." });
  const boards = place("board-building", TEXT, talk, { topic: "Shaping, glassing, and apologies to neighbours." });
  const trips = place("trip-planning", TEXT, talk, { topic: "Who drives, who cooks, who forgets the tent." });
  const photos = place("photos", TEXT, talk, { topic: "One a day is plenty. Two are fine.", rate_limit_per_user: 10 });
  const offTopic = place("off-topic", TEXT, talk);
  const clips = place("clips", TEXT, talk, { topic: "Films, sounds and everything that moves." });
  const wipeouts = place("wipeouts", TEXT, talk, { topic: "Stitches and all.", nsfw: true });
  const captains = place("captains", TEXT, talk, { permission_overwrites: captainsOnly });
  place("Harbour webcam", LINK, talk, { url: "https://example.org/harbour" });
  const voice = place("Voice", CATEGORY).record.id;
  const checkIn = place("Morning check-in", VOICE, voice);
  place("Garage", VOICE, voice, { user_limit: 4 });
  const archive = place("Archive", CATEGORY).record.id;
  const portugal = place("portugal-trip", TEXT, archive);
  // Set on the finished record, because the guild has to exist before the channel that it points
  // to.
  guild.record.system_channel_id = welcome.record.id;
  guild.record.rules_channel_id = welcome.record.id;
  // The view box runs from -64 to 64 in both directions, so the origin of a shape lands in the
  // middle of the picture.
  guild.emojis = Object.entries(SHAPES).map(([name, shape]) => {
    const id = nextSeedId();
    storeDrawing(
      `emojis/${id}`,
      `<svg xmlns="http://www.w3.org/2000/svg" width="128" height="128" viewBox="-64 -64 128 128">${shape}</svg>`,
      "png",
    );
    return { id, name, animated: false };
  });
  // The same shapes again, drawn at 320 instead of 128 pixels and under ids of their own.
  guild.stickers = Object.entries(SHAPES).map(([name, shape]) => {
    const id = nextSeedId();
    storeDrawing(
      `stickers/${id}`,
      `<svg xmlns="http://www.w3.org/2000/svg" width="320" height="320" viewBox="-64 -64 128 128">${shape}</svg>`,
      "png",
    );
    return { id, name, description: "", tags: ["surf"], format_type: 1 };
  });
  // Maps a name to the markup that shows the emoji in a message, so the texts below can write
  // `emoji.longboard` without knowing its id. A name that isn't in SHAPES would put the word
  // "undefined" into the text.
  const emoji = Object.fromEntries(guild.emojis.map(({ id, name }) => [name, `<:${name}:${id}>`]));

  chatter(portugal, [alma, juno, tomas, pell, wren], PORTUGAL_TALK, { daysAgo: 90 });
  chatter(trips, [tomas, ines, pell, juno], TRIP_TALK);
  chatter(offTopic, [otis, sol, ines, mira, ...crowd.slice(0, 5)], OFF_TOPIC_TALK);
  chatter(boards, [pell, otis, juno, alma], BOARD_TALK);
  chatter(tides, [alma, juno, tomas, mira, pell, otis, wren, sol, ines], TIDE_TALK);

  // Posted 40 days ago. The last line of the text works out the same 40 days in seconds, so the
  // two numbers have to change together.
  addPastMessage(
    welcome,
    alma,
    60 * 24 * 40,
    `# Welcome to Dawn Patrol ${emoji.longboard}
We surf before work. Then we talk about it until the next morning.

## How this works
1. Read <#${tides.record.id}> before you drive.
2. Say in <#${trips.record.id}> if you have a free seat.
3. Photos go to <#${photos.record.id}>, apologies to the neighbours.

> [!TIP]
> New here? Ask a <@&${captain}>. They look grumpy until the second coffee.

-# House rules last changed <t:${Math.floor(Date.now() / 1000) - 86_400 * 40}:R>`,
  );
  // The client chooses a greeting by the timestamp: these two get different ones.
  const firstJoin = Date.now() - 50 * 60 * MINUTE;
  // The last two of the crowd, 50 hours ago and 1,637 minutes plus a millisecond later, which is
  // about 22.7 hours ago. The time goes into the id, so the id alone dates the message.
  for (const [index, id] of crowd.slice(-2).entries())
    addMessage(welcome, id, { id: newId(firstJoin + index * (1637 * MINUTE + 1)), type: MessageType.USER_JOIN });
  // The message and its pin get the same age of nine days.
  addPastMessage(
    announcements,
    alma,
    60 * 24 * 9,
    "The shed has a new lock. The code is the year of the big storm.",
    pinned(60 * 24 * 9),
  );
  addPastMessage(
    announcements,
    juno,
    60 * 3,
    `**Saturday: clean-up at the steps, 7:30.** Gloves are in the shed, cake is in my car.

- **7:30** steps and fence: everybody
- **8:30** shed: <@${pell}>
- **9:00** cake: *all of you*

||There may also be a small surprise for <@${otis}>.||`,
    reacted(["🎉", [alma, tomas, mira, pell, ines]], ["🧤", [tomas, wren]]),
  );

  await seedMorning(tides, people, emoji);

  // Ages in this channel fall from 50 hours to 4, so messages are added from old to new. Each
  // picture is awaited inside the arguments and is therefore ready before its message is added.
  addPastMessage(photos, wren, 60 * 50, "Fog, then more fog.", { attachments: [await photo(photos, "fog.jpg", FOG)] });
  addPastMessage(photos, juno, 60 * 30, "Could not sleep", {
    attachments: [await photo(photos, "moon.jpg", MOON)],
    ...reacted(["🌙", [alma, wren, mira, sol]]),
  });
  addPastMessage(photos, wren, 60 * 7, "The point, finally doing what it promised", {
    attachments: [await photo(photos, "point.jpg", POINT)],
    ...reacted(["🔥", [alma, juno, tomas, pell, otis, ines]], ["😍", [mira]]),
  });

  // The scene is made much wider than high, and the 640 passed with it is less than its width of
  // 1100, which leaves room for the view to move sideways.
  addPastMessage(photos, mira, 60 * 5, "Turn your head slowly while you watch, it helps", {
    attachments: [await clip(photos, "the-point.webm", { ...POINT, seed: 45, width: 1100, height: 360 }, 640)],
  });
  addPastMessage(photos, sol, 60 * 4, "And this is what it sounds like from bed", {
    attachments: [surf(photos, "from-bed.wav", 20)],
    ...reacted(["😴", [alma, mira, ines]]),
  });

  // No count is passed, so the channel gets one message of each kind.
  await seedMedia(clips, [wren, alma, juno, mira]);
  await seedAdultChannel(wipeouts, tomas);

  // Three of the next four messages mention alma, all within the last 42 minutes.
  addPastMessage(boards, pell, 190, "Glassing tonight if anybody wants to watch paint dry, but *worse*.");
  addPastMessage(boards, pell, 42, `<@${alma}> your blank is here. It has a dent. I love it already.`);
  addPastMessage(boards, otis, 38, `<@${alma}> can I have the offcuts`);
  addPastMessage(boards, pell, 31, `<@${alma}> he can't have the offcuts ${emoji.stoked}`);
  addPastMessage(trips, tomas, 75, "Long weekend in May: dunes or cliffs?");
  addPastMessage(trips, ines, 71, "Whichever has a shower.");
  addPastMessage(captains, juno, 400, "Who has the shed key?");

  return {
    guild,
    channels: { announcements, tides, boards, trips, photos, offTopic, checkIn },
    archive,
    roles: { captain, driver },
  };
}

/** Adds the messages of the last hour to the tide reports channel. */
async function seedMorning(tides: StoredChannel, people: People, emoji: Record<string, string>): Promise<void> {
  // Shares the emoji markup with the caller, so the guild's emoji must exist before this runs.
  const { alma, juno, tomas, mira, pell, forecast, wren, otis, ines, sol } = people;
  // Kept in a variable because its pin time is needed below. Reactions and pin are separate sets
  // of fields, merged into one object.
  const report = addPastMessage(
    tides,
    tomas,
    48,
    `Buoy 44 shows **1.8 m at 13 s**, wind turning offshore by seven. My guess:
- the point from **7:10**, waist to shoulder
- harbour side stays small but clean
- bring the *thick* suit, it's __eleven degrees__

The window is small though.

If anyone wants the raw numbers:
\`\`\`js
const swell = { height: 1.8, period: 13, from: "SSW" };
if (swell.period > 12) wakeEveryone();
\`\`\``,
    { ...reacted(["🌊", [alma, juno, pell]]), ...pinned(40) },
  );
  // The channel record holds the time of its latest pin separately from the messages, so it is
  // copied from the pinned report.
  tides.record.last_pin_timestamp = report.pinnedAt!;
  // Kept so that the next message can reply to it.
  const offer = addPastMessage(tides, alma, 43, "I can drive if somebody makes coffee");
  addPastMessage(tides, juno, 40, `Say no more, car is packed. <@${alma}> are you bringing the long one?`, {
    ...replyTo(offer),
    ...reacted(["🌊", [alma, tomas, mira, pell, wren, otis]], ["☕", [tomas, pell, ines]]),
  });
  // The pictures are made one after another, and the array fixes the order in which the message
  // lists them.
  const attachments = [
    await photo(tides, "cliff.jpg", CLIFF),
    await photo(tides, "dusk.jpg", DUSK),
    await photo(tides, "lagoon.jpg", LAGOON),
  ];
  addPastMessage(tides, alma, 36, "Always. Yesterday from the cliff, for motivation:", {
    attachments,
    ...reacted(["🔥", [juno, tomas, mira, sol]]),
  });
  // The text is empty because the embed carries the whole forecast. The message is kept for its
  // id, from which the meeting time below is worked out.
  const bot = addPastMessage(tides, forecast, 30, "", {
    embeds: [
      {
        type: "rich",
        title: "Thursday looks like the day",
        description: "Two clean sets expected between 07:10 and 09:40. Low tide at 08:02.",
        color: 0x4f9ff0,
        fields: [
          { name: "Wind", value: "6 kn, offshore", inline: true },
          { name: "Water", value: "14 °C", inline: true },
          { name: "Crowd", value: "Light", inline: true },
        ],
      },
    ],
  });
  addPastMessage(
    tides,
    mira,
    12,
    `> bring the thick suit
it's in the *other* car ~~again~~ ${emoji.flask}`,
  );
  addPastMessage(tides, pell, 9, "I have a spare. It smells like a spare.", reacted(["😂", [juno, mira, otis]]));
  // The time in the id is in milliseconds, while the markup takes whole seconds, hence the
  // division and rounding. Adding 5,400 seconds means 90 minutes after the forecast: a forecast at
  // 9:00 gives 10:30. As the forecast is 30 minutes old, the meeting is about an hour away.
  addPastMessage(
    tides,
    wren,
    4,
    `Lens is charged, see you at the steps at <t:${Math.floor(timeOf(bot.id) / 1000 + 5400)}:t> 📷`,
  );
}
