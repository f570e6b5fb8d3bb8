/*
 * Creates the accounts that the rest of the seed refers to, and hands out the ids for seeded
 * users, guilds and channels. `addSeedUsers` walks the named cast first and the crowd after it,
 * giving each person an id, a drawn picture and an account, and returns the ids by name. The ids
 * come from one counter shared by the whole process, so they repeat on the next start only while
 * the seeding code asks for them in the same order.
 */
import { PremiumType } from "../../src/core/api/constants.ts";
import type { Id } from "../../src/core/wire/common.ts";
import type { PrivateUser } from "../../src/core/wire/users.ts";
import { fixedId, isoTime } from "../ids.ts";
import { storeAvatar } from "../media/files.ts";
import { addAccount } from "../users/accounts.ts";
import { drawFace } from "./faces.ts";
import { createRandom, drawLetters, drawScene } from "./scenes.ts";

/**
 * Months count from zero here, so the 2 means March.
 */
export const BEGINNING = Date.UTC(2024, 2, 1, 6);
/**
 * A new call of `nextSeedId` in the middle of the seeding shifts every id that is handed out after
 * it.
 */
let founded = 0;
/** Deterministic ids, so that URLs survive a restart of the server. */
export const nextSeedId = (): Id => fixedId(BEGINNING, ++founded);

const PASSWORD = "nembra-dawn";

const BLUE = ["#5aaedb", "#2b3a9e"] as const;
const PINK = ["#e0568f", "#a83232"] as const;
const AMBER = ["#e07a5a", "#a8903a"] as const;
const OLIVE = ["#e0b05a", "#6fa82a"] as const;
const GREEN = ["#8bd85a", "#2a9e4a"] as const;
const VIOLET = ["#b45ae0", "#5a3a9e"] as const;
const SHADES = [BLUE, PINK, AMBER, OLIVE, GREEN, VIOLET];

/** The seeded users: name, colours and profile. */
const CAST = {
  alma: ["Alma Reyes", PINK, "she/her", "First in the water, last to leave the car park."],
  juno: ["Juno Park", BLUE, "she/her", "Longboards, film cameras, too much coffee."],
  tomas: ["Tomas Lindqvist", BLUE, "he/him", "Reads buoys for a living, and for fun."],
  mira: ["Mira Okafor", AMBER, null, "Draws waves. Falls off them."],
  pell: ["Pell", OLIVE, "they/them", "Shaper. If it floats, I have sanded it."],
  forecast: ["Forecast", GREEN, null, "Swell, wind and tide for Dawn Patrol, every morning at 5."],
  otis: ["Otis", GREEN, "he/him", null],
  wren: ["Wren Halloran", BLUE, "she/her", "Photos, mostly of other people's best moments."],
  sol: ["Sol", VIOLET, null, null],
  ines: ["Ines Duarte", GREEN, "she/her", null],
  kaia: ["Kaia Noll", AMBER, null, "New in town."],
  rex: ["Rex", PINK, null, null],
} as const;

/**
 * Other seed code takes slices of this list by position, so reordering it changes who is in which
 * guild. The longest slice from the start takes 22 of the 27 names.
 */
const CROWD =
  "Anouk Bea Bram Caspar Cleo Dalia Emil Fern Gil Hedda Ivo Kit Lior Maud Nils Odile Paz Quinn Rafa Signe Teo Una Vito Willa Yara Zeno Arlo";

/**
 * Derived from the keys of `CAST`, so a new entry there becomes a field of `People` without
 * further changes.
 */
type Name = keyof typeof CAST;
export type People = Record<Name, Id> & { crowd: Id[] };

export function addSeedUsers(): People {
  const random = createRandom(7);
  const person = (global_name: string, [from, to]: readonly [string, string], more: Partial<PrivateUser> = {}) => {
    // "Alma Reyes" becomes "alma". Two names with the same first word would share a username and
    // an e-mail address.
    const username = global_name.split(" ")[0]!.toLowerCase();
    const id = nextSeedId();
    // `nextSeedId` has just raised `founded`, so each face gets a seed of its own. A bot gets the
    // first letter of its name instead of a face.
    const drawing = more.bot ? drawLetters(global_name[0]!, [from, to]) : drawFace(founded * 7919, [from, to]);
    const avatar = storeAvatar(`avatars/${id}`, drawing);
    // Reads the first colour as a number: "#5aaedb" becomes 0x5aaedb.
    const avatar_color = Number.parseInt(from.slice(1), 16);
    const email = `${username}@example.org`;
    addAccount({ id, username, global_name, email, avatar, avatar_color, ...more }, PASSWORD);
    return id;
  };
  // Spreading `false` adds nothing, so the extra fields reach only the person named. The premium
  // period ends 20 days after the current start, not after `BEGINNING`, so it is still running
  // whenever the server is seeded.
  const cast = Object.entries(CAST).map(([name, [global_name, colors, pronouns, bio]]) => [
    name,
    person(global_name, colors, {
      pronouns,
      bio,
      ...(name === "juno" && {
        discriminator: "0412",
        flags: 4 | 8,
        premium_type: PremiumType.ORVANITE,
        premium_since: isoTime(BEGINNING),
        premium_until: isoTime(Date.now() + 20 * 86_400_000),
        premium_billing_cycle: "monthly",
        has_ever_purchased: true,
        accent_color: 0xb83280,
      }),
      ...(name === "alma" && { discriminator: "2207" }),
      ...(name === "forecast" && { bot: true }),
    }),
  ]);
  const crowd = CROWD.split(" ").map((name) => person(name, SHADES[Math.floor(random() * SHADES.length)]!));
  return { ...(Object.fromEntries(cast) as Record<Name, Id>), crowd };
}

/** Stores a generated profile banner and returns its hash. */
export const paintBanner = (id: Id, seed: number): string =>
  storeAvatar(
    `banners/${id}`,
    drawScene({
      seed,
      width: 1200,
      height: 480,
      sky: ["#3b1d5e", "#b83280", "#f0a58f"],
      clouds: "#ffb9c9",
      water: ["#a8527f", "#2b1a4a", "#ffd9e4"],
    }),
  );
