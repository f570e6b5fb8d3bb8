export const QuickSwitcherResultType = {
  HEADER: "header",
  USER: "user",
  GROUP_DM: "group_dm",
  TEXT_CHANNEL: "text_channel",
  VOICE_CHANNEL: "voice_channel",
  GUILD: "guild",
  VIRTUAL_GUILD: "virtual_guild",
  SETTINGS: "settings",
  QUICK_ACTION: "quick_action",
  LINK: "link",
} as const;
export type QuickSwitcherResultType = (typeof QuickSwitcherResultType)[keyof typeof QuickSwitcherResultType];

/** First characters of a query that limit the search to one kind. */
export const QUICK_SWITCHER_PREFIXES: Readonly<Record<string, QuickSwitcherResultType>> = {
  "@": QuickSwitcherResultType.USER,
  "#": QuickSwitcherResultType.TEXT_CHANNEL,
  "!": QuickSwitcherResultType.VOICE_CHANNEL,
  "*": QuickSwitcherResultType.GUILD,
  ">": QuickSwitcherResultType.QUICK_ACTION,
};
