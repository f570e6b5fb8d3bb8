import { Hono } from "hono";
import type { Id } from "../../src/core/wire/common.ts";
import type { DiscoveryGuild } from "../../src/core/wire/invites.ts";
import { currentAccount } from "../http/request.ts";
import { byId } from "../ids.ts";
import { type StoredGuild, state } from "../state.ts";

export const discovery = new Hono();

const CATEGORIES = [
  { id: "all", label: "All", description: "Every public community" },
  { id: "gaming", label: "Gaming", description: "Games at the table and on the screen" },
  { id: "music", label: "Music", description: "Making it and listening to it" },
  { id: "outdoors", label: "Outdoors", description: "Trails, water and weather" },
  { id: "science", label: "Science & Tech", description: "Finding out and building" },
  { id: "arts", label: "Arts & Crafts", description: "Things made by hand" },
] as const;

export type DiscoveryCategory = (typeof CATEGORIES)[number]["id"];

/** Categories by guild id. A guild without a category is listed only under "all". */
export const discoveryCategories = new Map<Id, DiscoveryCategory>();

const isIn = (category: string) => (guild: StoredGuild) =>
  category === "all" || discoveryCategories.get(guild.record.id) === category;

const countOnline = ({ members }: StoredGuild) => [...state.presences.keys()].filter((id) => members.has(id)).length;

/** Only a guild with a vanity URL can be joined without an invite. */
const isOpen = ({ record }: StoredGuild) => Number(Boolean(record.vanity_url_code));

function compare(sort: string | undefined, query: string, a: StoredGuild, b: StoredGuild): number {
  const startsWithQuery = ({ record }: StoredGuild) => Number(record.name.toLowerCase().startsWith(query));
  if (sort === "created_at") return byId(b.record.id, a.record.id);
  if (sort === "trending") return countOnline(b) - countOnline(a);
  return sort === "relevance" ? startsWithQuery(b) - startsWithQuery(a) : 0;
}

discovery.get("/guilds/discovery", (c) => {
  const { id } = currentAccount(c).user;
  const { q = "", limit, offset, sort_by, sort_order, category = "all" } = c.req.query();
  const query = q.trim().toLowerCase();
  const matching = [...state.guilds.values()].filter(
    ({ record: { name, features, vanity_url_code } }) =>
      !features.includes("DISCOVERY_DISABLED") && (name.toLowerCase().includes(query) || vanity_url_code === query),
  );
  const found = matching
    .filter(isIn(category))
    .sort((a, b) => compare(sort_by, query, a, b) || isOpen(b) - isOpen(a) || b.members.size - a.members.size);
  if (sort_order === "asc") found.reverse();
  const start = Number(offset) || 0;
  return c.json({
    guilds: found.slice(start, start + (Number(limit) || 24)).map((guild): DiscoveryGuild => {
      const { name, icon, banner, splash, vanity_url_code } = guild.record;
      const counts = { member_count: guild.members.size, presence_count: countOnline(guild) };
      return {
        id: guild.record.id,
        name,
        icon,
        banner,
        splash,
        vanity_url_code,
        is_member: guild.members.has(id),
        ...counts,
      };
    }),
    total: found.length,
    taxonomy: CATEGORIES.map((entry) => ({ ...entry, count: matching.filter(isIn(entry.id)).length })),
  });
});
