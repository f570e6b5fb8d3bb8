/*
 * Fills discovery with small guilds made from a table of names. The table is flattened into one
 * list, and the running index then decides the palette, the place of the sun, the members, the
 * vanity code and the age of the welcome message. There is no randomness outside the drawings,
 * whose seed is the index too, so each start gives the same guilds. Moving a name therefore
 * changes how its guild looks and who is in it.
 */
import { addChannel, TEXT } from "../channels/storedChannels.ts";
import { type DiscoveryCategory, discoveryCategories } from "../guilds/discovery.ts";
import { addGuild, addMember } from "../guilds/guilds.ts";
import { storeAvatar } from "../media/files.ts";
import { addPastMessage } from "./messages.ts";
import { nextSeedId, type People } from "./people.ts";
import { drawLetters, drawScene } from "./scenes.ts";

const NAMES: [DiscoveryCategory, string[]][] = [
  ["gaming", ["Dice Goblins", "Slow Chess", "Pixel Attic", "Couch League", "Puzzle Hour", "Save Point"]],
  ["music", ["Tape Hiss", "Kitchen Choir", "Modular Mondays", "Brass Practice", "Record Swap", "Open Tuning"]],
  ["outdoors", ["Cold Swimmers", "Ridge Walkers", "Bird Count", "Canoe Repair", "Cloud Watch", "Gravel Roads"]],
  ["science", ["Backyard Telescopes", "Solder Club", "Tiny Compilers", "Rock Pools", "Maths Cafe", "Weather Stations"]],
  ["arts", ["Street Sketches", "Visible Mending", "Lino Cutters", "Film Grain", "Spoon Carvers", "Zine Table"]],
];

const PALETTES = [
  ["#1d3b6e", "#4f8fe0", "#f6d9a8"],
  ["#3b1d5e", "#b83280", "#f0a58f"],
  ["#0f4a44", "#2fa58a", "#e3f0b8"],
  ["#5e2a1d", "#d9733a", "#ffe0a3"],
  ["#20224f", "#6b5fd9", "#f3c4e6"],
] as const;

/** Adds so many guilds that discovery has a second page of results. Every seventh has no vanity URL. */
export function buildPublicGuilds({ crowd, tomas, mira, pell }: People): void {
  const entries = NAMES.flatMap(([category, names]) => names.map((name) => ({ category, name })));
  for (const [index, { category, name }] of entries.entries()) {
    const id = nextSeedId();
    const sky = PALETTES[index % PALETTES.length]!;
    // The order within a palette matters: the same three colours run down the sky, and the first
    // two also paint the hills and the icon.
    const [dark, bright, light] = sky;
    // The sun stands at 0.2, 0.4, 0.6 or 0.8 of the width in turn.
    const sun = { x: 0.2 + (index % 4) * 0.2, y: 0.35, color: light };
    const scene = drawScene({ seed: index, width: 1600, height: 900, sky, clouds: light, sun, hills: [bright, dark] });
    // Takes 3 to 22 people from the crowd and up to three of the named users. Index 5 gives 3 + 35
    // % 20 = 18 and then 5 % 4 = 1, so Tomas joins them. The crowd part is never empty, which
    // makes its first person the owner of every guild here.
    const members = [...crowd.slice(0, 3 + ((index * 7) % 20)), ...[tomas, mira, pell].slice(0, index % 4)];
    // The icon shows the first two capitals, "DG" for "Dice Goblins", so a name needs at least one
    // capital letter. Indexes 6, 13, 20 and 27 get no vanity code.
    const guild = addGuild({
      id,
      name,
      owner_id: members[0]!,
      icon: storeAvatar(`icons/${id}`, drawLetters(name.match(/[A-Z]/g)!.slice(0, 2).join(""), [bright, dark])),
      splash: storeAvatar(`splashes/${id}`, scene),
      vanity_url_code: index % 7 === 6 ? null : name.toLowerCase().replaceAll(" ", "-"),
    });
    for (const member of members) addMember(guild, member);
    const general = addChannel({
      id: nextSeedId(),
      guild_id: id,
      type: TEXT,
      name: "general",
      position: 0,
      parent_id: null,
      permission_overwrites: [],
    });
    // The first guild was welcomed three days ago, and each later one a day earlier.
    addPastMessage(
      general,
      members[0]!,
      60 * 24 * (3 + index),
      `Welcome to **${name}**! Say hello, and tell us what brought you here.`,
    );
    discoveryCategories.set(id, category);
  }
}
