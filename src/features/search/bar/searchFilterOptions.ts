import { t } from "@lingui/core/macro";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";

export interface SearchFilterOption {
  /** What is inserted into the query: "from:". */
  syntax: string;
  description: string;
  /** What its values are suggested from. */
  takes?: "users" | "channels" | "date" | readonly string[];
}

const CONTENT_VALUES = ["link", "embed", "file", "image", "video", "sound", "sticker", "poll"];

/** The operators that the search field suggests in this channel. */
// The search knows these words in no other language.
const [yes, no] = ["true", "false"];
const [user, bot, webhook] = ["user", "bot", "webhook"];

export function getSearchFilterOptions(channel: ChannelRecord): SearchFilterOption[] {
  const domain = "example.com";
  const options: SearchFilterOption[] = [
    { syntax: "from:", description: t`user`, takes: "users" },
    { syntax: "-from:", description: t`exclude user`, takes: "users" },
    { syntax: "mentions:", description: t`user`, takes: "users" },
    { syntax: "-mentions:", description: t`exclude user`, takes: "users" },
    { syntax: "has:", description: t`link, embed or file`, takes: CONTENT_VALUES },
    { syntax: "-has:", description: t`exclude link, embed or file`, takes: CONTENT_VALUES },
    { syntax: "before:", description: t`specific date`, takes: "date" },
    { syntax: "on:", description: t`specific date`, takes: "date" },
    { syntax: "during:", description: t`specific date`, takes: "date" },
    { syntax: "after:", description: t`specific date`, takes: "date" },
    { syntax: "in:", description: t`channel`, takes: "channels" },
    { syntax: "-in:", description: t`exclude channel`, takes: "channels" },
    { syntax: "pinned:", description: t`${yes} or ${no}`, takes: [yes, no] },
    { syntax: "author-type:", description: t`${user}, ${bot} or ${webhook}`, takes: [user, bot, webhook] },
    { syntax: "link:", description: t`e.g. ${domain}` },
    { syntax: "-link:", description: t`exclude e.g. ${domain}` },
    { syntax: "filename:", description: t`attachment filename contains` },
    { syntax: "-filename:", description: t`exclude attachment filename contains` },
    { syntax: "ext:", description: t`attachment extension` },
    { syntax: "-ext:", description: t`exclude attachment extension` },
  ];
  return channel.guildId ? options : options.filter(({ takes }) => takes !== "channels");
}
