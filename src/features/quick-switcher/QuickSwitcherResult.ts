import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import type { UserRecord } from "@/stores/users/UserRecord";
import type { SettingsTab } from "@/uikit/settings/SettingsTab";

/** Where a row leads, or what it does. */
type Target =
  | { type: "user"; user: UserRecord; dmChannelId: Id | null }
  | { type: "group_dm" | "text_channel" | "voice_channel"; channel: ChannelRecord }
  | { type: "guild"; guild: GuildRecord }
  | { type: "virtual_guild"; virtualGuildType: "home" | "favorites" }
  | { type: "settings"; settingsTab: SettingsTab; settingsSubtab?: string }
  | { type: "quick_action"; action: () => void }
  | { type: "link"; url: string };

export type QuickSwitcherRow = Target & {
  id: string;
  title: string;
  subtitle?: string;
  /** For a recent visit: where the channel was opened, a community, "@me" or the favorites. */
  viewContext?: Id;
};

interface QuickSwitcherHeader {
  type: "header";
  id: string;
  title: string;
}

export type QuickSwitcherResult = QuickSwitcherRow | QuickSwitcherHeader;

/** A row that can be found. */
export type QuickSwitcherCandidate = QuickSwitcherRow & {
  /** Texts that are searched in addition to title and subtitle. */
  searchValues: readonly (string | null | undefined)[];
  /** Without a search term, the rows with the highest weight come first. */
  getSortWeight?: () => number;
  /** Whether the row comes before others that match equally well. */
  isFamiliar?: boolean;
};

export const getQuickSwitcherResultKey = (result: QuickSwitcherResult) =>
  [result.type, result.type !== "header" && result.viewContext, result.id].filter(Boolean).join("-");

/** Returns the channel whose unread marks the row shows. */
export function getQuickSwitcherResultChannelId(result: QuickSwitcherRow): Id | null {
  if (result.type === "user") return result.dmChannelId;
  return "channel" in result ? result.channel.id : null;
}

interface Section {
  header?: QuickSwitcherHeader;
  /** The rows, each with its index in the whole list. */
  rows: { result: QuickSwitcherRow; index: number }[];
}

export function groupQuickSwitcherResults(results: readonly QuickSwitcherResult[]): Section[] {
  const sections: Section[] = [];
  results.forEach((result, index) => {
    if (result.type === "header") sections.push({ header: result, rows: [] });
    else if (sections.length === 0) sections.push({ rows: [{ result, index }] });
    else sections.at(-1)!.rows.push({ result, index });
  });
  return sections;
}
