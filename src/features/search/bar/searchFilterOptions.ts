import { t } from "@lingui/core/macro";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";

export interface SearchFilterOption {
  /** The text to insert into the query, for example "from:". */
  syntax: string;
  description: string;
  /** The kind of values to suggest, or the values themselves. */
  suggestedValues?: "users" | "channels" | "date" | readonly string[];
}

const CONTENT_VALUES = ["link", "embed", "file", "image", "video", "sound", "sticker", "poll"];

// Not translated, because the search only knows these words in English.
const [yes, no] = ["true", "false"];
const [user, bot, webhook] = ["user", "bot", "webhook"];

export function getSearchFilterOptions(channel: ChannelRecord): SearchFilterOption[] {
  const domain = "example.com";
  const options: SearchFilterOption[] = [
    { syntax: "from:", description: t`user`, suggestedValues: "users" },
    { syntax: "-from:", description: t`exclude user`, suggestedValues: "users" },
    { syntax: "mentions:", description: t`user`, suggestedValues: "users" },
    { syntax: "-mentions:", description: t`exclude user`, suggestedValues: "users" },
    { syntax: "has:", description: t`link, embed or file`, suggestedValues: CONTENT_VALUES },
    { syntax: "-has:", description: t`exclude link, embed or file`, suggestedValues: CONTENT_VALUES },
    { syntax: "before:", description: t`specific date`, suggestedValues: "date" },
    { syntax: "on:", description: t`specific date`, suggestedValues: "date" },
    { syntax: "during:", description: t`specific date`, suggestedValues: "date" },
    { syntax: "after:", description: t`specific date`, suggestedValues: "date" },
    { syntax: "in:", description: t`channel`, suggestedValues: "channels" },
    { syntax: "-in:", description: t`exclude channel`, suggestedValues: "channels" },
    { syntax: "pinned:", description: t`${yes} or ${no}`, suggestedValues: [yes, no] },
    { syntax: "author-type:", description: t`${user}, ${bot} or ${webhook}`, suggestedValues: [user, bot, webhook] },
    { syntax: "link:", description: t`e.g. ${domain}` },
    { syntax: "-link:", description: t`exclude e.g. ${domain}` },
    { syntax: "filename:", description: t`attachment filename contains` },
    { syntax: "-filename:", description: t`exclude attachment filename contains` },
    { syntax: "ext:", description: t`attachment extension` },
    { syntax: "-ext:", description: t`exclude attachment extension` },
  ];
  return channel.guildId ? options : options.filter(({ suggestedValues }) => suggestedValues !== "channels");
}
