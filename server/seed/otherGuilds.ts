import { addChannel, CATEGORY, TEXT, VOICE } from "../channels/storedChannels.ts";
import { addGuild, addMember } from "../guilds/guilds.ts";
import { isoTime } from "../ids.ts";
import { storeAvatar } from "../media/files.ts";
import type { StoredGuild } from "../state.ts";
import { chatter, MINUTE, said } from "./messages.ts";
import { BEGINNING, foundingId, type People } from "./people.ts";
import { drawLetters } from "./scenes.ts";

interface OtherGuild {
  name: string;
  letters: string;
  colors: readonly [string, string];
  channels: string[];
  talk: string[][];
}

/** The other guilds in the rail. The last four are in a folder. */
const OTHER_GUILDS: OtherGuild[] = [
  {
    name: "Slow Garden",
    letters: "SG",
    colors: ["#d94a7b", "#8f2433"],
    channels: ["general", "seed-swap", "what-ate-this"],
    talk: [
      ["the {beans|peas|radishes} are up", "already??", "they did not read the packet"],
      ["is this a weed", "everything is a weed if you're tired", "it's {mint|borage|nettle}. so yes"],
      ["first frost {tonight|tomorrow|on Friday}, cover the lemons", "done", "the lemons have a blanket *and* a name"],
      ["compost reached {48|55|61} °C", "proud of you", "proud of the heap"],
    ],
  },
  {
    name: "Type Nerds",
    letters: "TN",
    colors: ["#c9a23f", "#6f8a2a"],
    channels: ["general", "in-the-wild", "kerning-help"],
    talk: [
      [
        "saw a {bakery|ferry|dentist} sign set in {three|five} typefaces",
        "and?",
        "and I bought {bread|a ticket|nothing} out of respect",
      ],
      ["is `0` or `O` the wider one here", "yes"],
      ["new specimen arrived", "smell it first", "*obviously*"],
      ["ligatures in code: {yes|no|only on weekends}", "this is how the last group chat ended"],
    ],
  },
  {
    name: "Old Kitchen",
    letters: "OK",
    colors: ["#d9643a", "#8a6a2a"],
    channels: ["general", "bread", "leftovers"],
    talk: [
      ["the starter doubled in {four|five|six} hours", "what are you feeding it", "compliments"],
      ["what do I do with {two kilos of plums|nine egg whites|half a cabbage}", "tart", "tart is always the answer"],
      ["oven runs {10|15|20} degrees hot", "so it's an honest oven with ambitions"],
    ],
  },
  {
    name: "Night Owls",
    letters: "NO",
    colors: ["#b43fd9", "#5a2a8f"],
    channels: ["general", "what-are-you-reading"],
    talk: [
      ["it's {1:40|2:15|3:05}", "is it", "technically it's tomorrow"],
      ["chapter {4|9|17} and nobody has been honest with anybody yet", "so a family novel"],
      ["sleep is for {people with alarm clocks|the well organised}", "good night", "good morning"],
    ],
  },
  ...(
    [
      ["Harbour Radio", "HR", "#4fd1a5", "#1d7a5a"],
      ["Clay Club", "CC", "#e0844f", "#8a3f1d"],
      ["Map Room", "MR", "#4f6ff0", "#2a2f9e"],
      ["Left Bank Bikes", "LB", "#e05ad1", "#7a2a8f"],
    ] as const
  ).map(([name, letters, from, to]) => ({
    name,
    letters,
    colors: [from, to] as const,
    channels: ["general"],
    talk: [
      ["hello from {the cellar|the top floor|the tram}", "hello back"],
      ["next meeting on {Monday|Thursday}", "I'll bring chairs"],
    ],
  })),
];

export function buildOtherGuilds({ alma, juno, tomas, mira, wren, otis, sol, crowd }: People): StoredGuild[] {
  return OTHER_GUILDS.map(({ name, letters, colors, channels, talk }, index) => {
    const id = foundingId();
    const members = [
      mira,
      alma,
      otis,
      wren,
      sol,
      ...(index % 2 ? [juno, tomas] : []),
      ...crowd.slice(index, index + 12),
    ];
    const icon = storeAvatar(`icons/${id}`, drawLetters(letters, colors));
    const guild = addGuild({ id, name, owner_id: mira, icon });
    for (const member of members) addMember(guild, member, { joined_at: isoTime(BEGINNING + index * 9 * MINUTE) });
    const add = (type: 0 | 2 | 4, place: string, position: number, parent_id: string | null) =>
      addChannel({
        id: foundingId(),
        guild_id: id,
        type,
        name: place,
        position,
        parent_id,
        permission_overwrites: [],
      });
    const text = add(CATEGORY, "Text", 0, null).record.id;
    const speakers = members.filter((member) => member !== alma && member !== juno);
    for (const [position, place] of channels.entries())
      chatter(add(TEXT, place, position + 1, text), speakers, talk, 3 + 4 * index);
    add(VOICE, "Lounge", 9, add(CATEGORY, "Voice", 8, null).record.id);
    return guild;
  });
}

/** Alma's unread messages there. */
export function seedUnreads([garden, type, , owls]: StoredGuild[], { alma, mira, otis, sol }: People): void {
  const first = (guild: StoredGuild | undefined) =>
    [...guild!.channels.values()].find(({ record: channel }) => channel.type === 0)!;
  said(first(garden), sol, 130, "The first tomato of the year is the size of a button.");
  said(first(owls), otis, 200, "still up");
  const lines = ["look at this ampersand", "LOOK AT IT", "it has a little hat", "I am printing it", "and framing it"];
  lines.forEach((line, index) => {
    said(first(type), mira, 55 - index, `<@${alma}> ${line}`);
  });
}
