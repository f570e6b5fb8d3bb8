import type { MentionKind, NavigationType, TimestampStyle } from "./MarkdownNode";
import { MarkdownParserFlags } from "./MarkdownParserFlags";
import { findNext, type SearchIndex } from "./searchIndex";
import type { Token } from "./Token";

const ID_MENTION = /<(@!?|@&|#)(\d+)>/y;
const ID_MENTIONS: Record<string, { kind: "User" | "Role" | "Channel"; flag: number }> = {
  "@": { kind: "User", flag: MarkdownParserFlags.USER_MENTIONS },
  "@!": { kind: "User", flag: MarkdownParserFlags.USER_MENTIONS },
  "@&": { kind: "Role", flag: MarkdownParserFlags.ROLE_MENTIONS },
  "#": { kind: "Channel", flag: MarkdownParserFlags.CHANNEL_MENTIONS },
};

const NAVIGATION = /<id:(customize|browse|guide|linked-roles)(?::([^:>]*))?>/y;
const NAVIGATION_TYPES: Record<string, NavigationType> = {
  customize: "Customize",
  browse: "Browse",
  guide: "Guide",
  "linked-roles": "LinkedRoles",
};

const mention = (kind: MentionKind, end: number): Token => ({ node: { type: "Mention", kind }, end });

/** Reads a mention of a user, role or channel. */
export function readIdMention(text: string, start: number, flags: number): Token | null {
  ID_MENTION.lastIndex = start;
  const [tag, sigil = "", id] = ID_MENTION.exec(text) ?? [];
  const type = ID_MENTIONS[sigil];
  return tag && id && type && flags & type.flag ? mention({ kind: type.kind, id }, start + tag.length) : null;
}

/** Reads a mention of a command: "</name group subcommand:id>". */
export function readCommand(text: string, start: number, index: SearchIndex): Token | null {
  const close = findNext(index, ">", start);
  const colon = findNext(index, ":", start);
  if (colon > close || close === Number.POSITIVE_INFINITY) return null;
  const id = text.slice(colon + 1, close);
  if (!/^\d+$/.test(id)) return null;
  const [name = "", ...more] = text
    .slice(start + 2, colon)
    .trim()
    .split(" ");
  if (!name) return null;
  return mention(
    {
      kind: "Command",
      name,
      subcommandGroup: more.length === 2 ? more[0] : undefined,
      subcommand: more.at(-1),
      id,
    },
    close + 1,
  );
}

/** Reads a mention of one of the community's pages, for example "<id:guide>". */
export function readNavigation(text: string, start: number): Token | null {
  NAVIGATION.lastIndex = start;
  const [tag, target = "", id] = NAVIGATION.exec(text) ?? [];
  const navigationType = NAVIGATION_TYPES[target];
  if (!tag || !navigationType || (id !== undefined && navigationType !== "LinkedRoles")) return null;
  return mention({ kind: "GuildNavigation", navigationType, id }, start + tag.length);
}

export function readMassMention(text: string, start: number): Token | null {
  if (text.startsWith("@everyone", start)) return mention({ kind: "Everyone" }, start + 9);
  return text.startsWith("@here", start) ? mention({ kind: "Here" }, start + 5) : null;
}

const TIMESTAMP = /<t:(\d+)(?::([tTdDfFsSR])[^:>]*)?>/y;
const TIMESTAMP_STYLES: Record<string, TimestampStyle> = {
  t: "ShortTime",
  T: "LongTime",
  d: "ShortDate",
  D: "LongDate",
  f: "ShortDateTime",
  F: "LongDateTime",
  s: "ShortDateShortTime",
  S: "ShortDateMediumTime",
  R: "RelativeTime",
};
/** The largest time of a `Date`, in seconds. */
const MAX_TIMESTAMP = 8.64e12;

export function readTimestamp(text: string, start: number): Token | null {
  TIMESTAMP.lastIndex = start;
  const [tag, seconds, letter = "f"] = TIMESTAMP.exec(text) ?? [];
  const timestamp = Number(seconds);
  const style = TIMESTAMP_STYLES[letter];
  if (!tag || !style || timestamp === 0 || timestamp > MAX_TIMESTAMP) return null;
  return { node: { type: "Timestamp", timestamp, style }, end: start + tag.length };
}
