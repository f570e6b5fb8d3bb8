/*
 * Turns an existing guild into a large one for benchmarks, writing through the same helpers that
 * the other seeds use. The owner's additional guilds come first, then roles, members with
 * presences, channels and finally history, which needs the members and text channels to be there.
 * One random sequence, seeded with the member count, picks names, roles, statuses and colours, so
 * equal sizes repeat the same picks. Ids and message times depend on the moment of the call.
 */
import type { Id } from "../../src/core/wire/common.ts";
import { addChannel, CATEGORY, TEXT } from "../channels/storedChannels.ts";
import { addGuild, addMember, addRole } from "../guilds/guilds.ts";
import { newId } from "../ids.ts";
import { addMessage } from "../messages/storedMessages.ts";
import { type StoredGuild, state } from "../state.ts";
import { addUser } from "../users/accounts.ts";
import { MINUTE, reacted, replyTo } from "./messages.ts";
import { createRandom } from "./scenes.ts";

const FIRST = "Ada Bea Cleo Dov Elif Finn Gus Hana Ivo Jun Kit Lior Maud Nils Odile Paz Quinn Rafa Sol Teo".split(" ");
const LAST = "Alm Berg Coral Dune Elm Ford Glen Hill Isle Jetty Key Loch Marsh Nook Oak Pier Quay Reef Sand Tarn".split(
  " ",
);

const TALK = [
  "ok",
  "The swell came up **overnight**. I looked at the buoys at five, and it is still building; wind stays light until noon.",
  "who drives?",
  "I can take three, boards go on the roof. Leaving at `05:40`, not a minute later.",
  "- wax\n- the thick suit\n- coffee",
  "> who drives?\nnot me, my car is full of sand 😂",
  "```js\nconst swell = 1.8;\nif (swell > 1.5) wake();\n```",
  "see https://example.com/charts for the chart",
];

/** Fills the first text channels with history: messages minutes apart, by the members in turn. */
function fillHistory(guild: StoredGuild, messages: number): void {
  const channels = [...state.channels.values()].filter(
    ({ record: channel }) => channel.guild_id === guild.record.id && channel.type === TEXT,
  );
  // Authors come from the member list as it stands now, so members have to be added before
  // history.
  const people = [...guild.members.keys()];
  for (const channel of channels.slice(0, 3)) {
    // Counts down so that the oldest message is added first: with 100 messages, the first is 300
    // minutes old and the last 3.
    for (let number = messages; number > 0; number--) {
      const at = Date.now() - number * 3 * MINUTE;
      const content = `${TALK[number % TALK.length]} (${number})`;
      // A reply goes to the sixth message from the end of the channel so far. Until six exist,
      // this is undefined and the spread below adds nothing.
      const answered = number % 9 === 4 && channel.messages.at(-6);
      // Halving the number gives neighbours the same author: 7 and 6 both give 3, so people write
      // two messages in a row.
      addMessage(channel, people[(number >> 1) % people.length]!, {
        id: newId(at),
        content,
        ...(answered && replyTo(answered)),
        ...(number % 5 === 2 && reacted(["👍", people.slice(0, 3)], ["🌊", people.slice(1, 2)])),
      });
    }
  }
}

function addEmojiGuilds(ownerId: Id, { count, emojis }: { count: number; emojis: number }): void {
  // The new emoji share the first emoji file found in the state. Without one, they are still
  // listed in the guild but get no file.
  const picture = [...state.files].find(([path]) => path.startsWith("emojis/"))?.[1];
  for (let number = 0; number < count; number++) {
    const guild = addGuild({ name: `${LAST[number % LAST.length]} ${number}`, owner_id: ownerId });
    addMember(guild, ownerId);
    guild.emojis = Array.from({ length: emojis }, (_, index) => {
      const id = newId();
      if (picture) state.files.set(`emojis/${id}`, picture);
      // The index at the end keeps names distinct within a guild: the first emoji of guild 1 is
      // `ada_berg0`.
      const name = `${FIRST[index % FIRST.length]}_${LAST[(number + index) % LAST.length]}${index}`.toLowerCase();
      return { id, name, animated: false };
    });
  }
}

interface GuildSize {
  /** The number of further small guilds that the guild's owner gets. */
  guilds?: number;
  members?: number;
  online?: number;
  /** In addition to the three roles that members have. */
  roles?: number;
  /**
   * Counts categories too: 40 gives two categories and 38 text channels.
   */
  channels?: number;
  /** The number of messages in each of the first text channels. */
  messages?: number;
  /** Further guilds that the owner gets, each with this many emoji. */
  emojiGuilds?: { count: number; emojis: number };
}

/** Fills a guild with members, presences, channels and messages, for benchmarks. */
export function fillGuild(guildId: Id, size: GuildSize): void {
  const guild = state.guilds.get(guildId)!;
  if (size.emojiGuilds) addEmojiGuilds(guild.record.owner_id, size.emojiGuilds);
  for (let number = 1; number <= (size.guilds ?? 0); number++) {
    const other = addGuild({ name: `Community ${number}`, owner_id: guild.record.owner_id });
    addMember(other, guild.record.owner_id);
    addChannel({ guild_id: other.record.id, type: TEXT, name: "general", position: 0, permission_overwrites: [] });
  }
  const random = createRandom(size.members ?? 1);
  const pick = <Item>(items: readonly Item[]) => items[Math.floor(random() * items.length)]!;
  const roles = ["Crew", "Regulars", "Guests"].map((name) => addRole(guild, { name, hoist: true }).id);
  for (let number = 0; number < (size.members ?? 0); number++) {
    // Discriminators repeat after 10,000 members, so the username also carries the number of the
    // round: member 12345 gets `2345` and a name ending in 1. The pair stays unique even when the
    // same names are picked.
    const discriminator = String(number % 10_000).padStart(4, "0");
    const username = `${pick(FIRST)}_${pick(LAST)}${Math.floor(number / 10_000)}`.toLowerCase();
    const { id } = addUser({ id: newId(), username, discriminator, global_name: `${pick(FIRST)} ${pick(LAST)}` });
    addMember(guild, id, { roles: random() < 0.2 ? [pick(roles)] : [] });
    // The first members in order are the online ones; a number above the member count has no
    // further effect.
    if (number < (size.online ?? 0))
      state.presences.set(id, {
        status: pick(["online", "idle", "dnd"]),
        afk: false,
        mobile: false,
        custom_status: null,
      });
  }
  for (let number = 1; number <= (size.roles ?? 0); number++)
    addRole(guild, { name: `Role ${number}`, color: Math.floor(random() * 0xffffff) });
  let parent_id: Id | null = null;
  for (let number = 0; number < (size.channels ?? 0); number++) {
    // Numbers 0, 20, 40 and so on become categories, and the 19 after each go inside it. Number 20
    // is named `Section 2`.
    const isCategory = number % 20 === 0;
    const { record: channel } = addChannel({
      guild_id: guildId,
      type: isCategory ? CATEGORY : TEXT,
      name: isCategory ? `Section ${number / 20 + 1}` : `channel-${number}`,
      parent_id: isCategory ? null : parent_id,
      position: number + 10,
      permission_overwrites: [],
    });
    if (isCategory) parent_id = channel.id;
  }
  if (size.messages) fillHistory(guild, size.messages);
}
