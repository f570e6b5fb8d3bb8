/*
 * Builds the smaller guilds around the seeded users from a table of names, colours and talk. Each
 * guild gets an icon, members, a text category filled by `chatter` and a voice category with one
 * channel. The order of the table matters: the index picks the members and the age of the talk,
 * and `seedUnreads` finds its guilds by their place in the returned array. The unread messages are
 * added by a separate function, because they must come after the step that marks existing channels
 * as read.
 */
import { addChannel, CATEGORY, TEXT, VOICE } from "../channels/storedChannels.ts";
import { addGuild, addMember } from "../guilds/guilds.ts";
import { isoTime } from "../ids.ts";
import { storeAvatar } from "../media/files.ts";
import type { StoredGuild } from "../state.ts";
import { addPastMessage, chatter, MINUTE } from "./messages.ts";
import { BEGINNING, nextSeedId, type People } from "./people.ts";
import { drawLetters } from "./scenes.ts";
import { OTHER_GUILDS } from "./talk/otherGuilds.ts";

export function buildOtherGuilds({ alma, juno, tomas, mira, wren, otis, sol, crowd }: People): StoredGuild[] {
  return OTHER_GUILDS.map(({ name, letters, colors, channels }, index) => {
    const id = nextSeedId();
    // Guilds at odd places also get Juno and Tomas. The slice of the crowd moves on by one person
    // per guild, so neighbouring guilds share most of it.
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
    const guild = addGuild({
      id,
      name,
      owner_id: mira,
      icon,
      vanity_url_code: name.toLowerCase().replace(/\W+/g, "-"),
    });
    for (const member of members) addMember(guild, member, { joined_at: isoTime(BEGINNING + index * 9 * MINUTE) });
    const add = (type: 0 | 2 | 4, place: string, position: number, parent_id: string | null) =>
      addChannel({
        id: nextSeedId(),
        guild_id: id,
        type,
        name: place,
        position,
        parent_id,
        permission_overwrites: [],
      });
    const text = add(CATEGORY, "Text", 0, null).record.id;
    // Alma and Juno are members but never write in the generated talk.
    const speakers = members.filter((member) => member !== alma && member !== juno);
    // Position 0 belongs to the category. Up to seven text channels fit before the voice category
    // at 8. Each further guild fell quiet a day earlier than the one before it.
    for (const [position, [place, talk]] of Object.entries(channels).entries())
      chatter(add(TEXT, place, position + 1, text), speakers, talk, { daysAgo: 1 + index });
    add(VOICE, "Lounge", 9, add(CATEGORY, "Voice", 8, null).record.id);
    return guild;
  });
}

/** Adds unread messages for Alma in these guilds. */
export function seedUnreads([garden, type, , owls]: StoredGuild[], { alma, mira, otis, sol }: People): void {
  // Type 0 is a text channel; the check passes over the category, which was added before it.
  const first = (guild: StoredGuild | undefined) =>
    [...guild!.channels.values()].find(({ record: channel }) => channel.type === 0)!;
  addPastMessage(first(garden), sol, 130, "The first tomato of the year is the size of a button.");
  addPastMessage(first(owls), otis, 200, "still up");
  const lines = ["look at this ampersand", "LOOK AT IT", "it has a little hat", "I am printing it", "and framing it"];
  // The lines are 55, 54, 53, 52 and 51 minutes old, so they read in order, and each one mentions
  // Alma.
  lines.forEach((line, index) => {
    addPastMessage(first(type), mira, 55 - index, `<@${alma}> ${line}`);
  });
}
