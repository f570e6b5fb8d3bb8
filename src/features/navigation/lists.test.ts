import { describe, expect, it } from "vitest";
import { ChannelType } from "@/core/api/constants";
import { ChannelRecord } from "@/stores/channels/ChannelRecord";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { type ChannelFilter, filterGroups, groupChannels } from "./channelGroups";
import { buildRailEntries, isRailFolder } from "./railEntries";

describe("the rail", () => {
  const guilds = ["a", "b", "c", "d"].map((id) => ({ id }) as GuildRecord);
  const folder = (...guildIds: string[]) => ({ id: guildIds.join(""), name: null, color: null, guildIds });
  const show = (...folders: ReturnType<typeof folder>[]) =>
    buildRailEntries(guilds, folders)
      .map((entry) => (isRailFolder(entry) ? `(${entry.guilds.map(({ id }) => id).join("")})` : entry.id))
      .join(" ");

  it.each([
    ["a b c d", []],
    ["a (bd) c", [folder("d", "b")]],
    ["a b c d", [folder("b", "left")]],
    ["(ac) (bd)", [folder("a", "c"), folder("b", "d")]],
  ])("shows %s", (expected, folders) => expect(show(...folders)).toBe(expected));
});

describe("the channel list", () => {
  const { GUILD_TEXT, GUILD_VOICE, GUILD_CATEGORY } = ChannelType;
  const channel = (id: string, type: ChannelType, parent_id: string | null = null) =>
    new ChannelRecord({ id, type, parent_id });
  const groups = groupChannels([
    channel("top", GUILD_TEXT),
    channel("A", GUILD_CATEGORY),
    channel("voice", GUILD_VOICE, "A"),
    channel("open", GUILD_TEXT, "A"),
    channel("muted", GUILD_TEXT, "A"),
    channel("new", GUILD_TEXT, "A"),
    channel("B", GUILD_CATEGORY),
    channel("lost", GUILD_TEXT, "gone"),
  ]);
  const among =
    (...ids: string[]) =>
    ({ id }: ChannelRecord) =>
      ids.includes(id);
  const show = (filter: Partial<ChannelFilter>) =>
    filterGroups(groups, {
      isActive: among("open"),
      isMuted: among("muted", "open"),
      hasActivity: among("new"),
      isCollapsed: among(),
      hideMuted: false,
      ...filter,
    })
      .map(({ category, channels }) => `${category?.id ?? "-"}: ${channels.map(({ id }) => id).join(" ")}`.trim())
      .join("; ");

  it.each([
    ["-: top; A: open muted new voice; B:", {}],
    ["-: top; A: open new; B:", { isCollapsed: among("A") }],
    ["-: top; A: open new voice", { hideMuted: true }],
    ["-: top; A: open", { hideMuted: true, isCollapsed: among("A") }],
  ])("shows %s", (expected, filter) => {
    expect(show(filter)).toBe(expected);
  });
});
