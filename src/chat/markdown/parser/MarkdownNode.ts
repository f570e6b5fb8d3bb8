/** A node of a parsed text. Nodes are cached and shared, so they must never be changed. */
export type MarkdownNode =
  | TextNode
  | FormattingNode
  | SpoilerNode
  | { type: "InlineCode"; content: string }
  | CodeBlockNode
  | HeadingNode
  | { type: "Subtext"; children: MarkdownNode[] }
  | { type: "Blockquote"; children: MarkdownNode[] }
  | AlertNode
  | ListNode
  | LinkNode
  | MentionNode
  | TimestampNode
  | EmojiNode
  | TableNode;

export type MarkdownNodeType = MarkdownNode["type"];

export interface TextNode {
  type: "Text";
  content: string;
}
/** A `Sequence` is the text of a link that consists of several nodes. */
export interface FormattingNode {
  type: "Strong" | "Emphasis" | "Underline" | "Strikethrough" | "Sequence";
  children: MarkdownNode[];
}
export interface SpoilerNode {
  type: "Spoiler";
  isBlock: boolean;
  /** The text between the bars, as it was written. */
  source: string;
  children: MarkdownNode[];
}
export interface CodeBlockNode {
  type: "CodeBlock";
  language?: string;
  content: string;
}
export interface HeadingNode {
  type: "Heading";
  level: 1 | 2 | 3 | 4;
  children: MarkdownNode[];
}
export type AlertType = "Note" | "Tip" | "Important" | "Warning" | "Caution";
interface AlertNode {
  type: "Alert";
  alertType: AlertType;
  children: MarkdownNode[];
}
export interface ListNode {
  type: "List";
  ordered: boolean;
  items: ListItem[];
}
export interface ListItem {
  /** The number as written; unordered items have none. */
  ordinal?: number;
  children: MarkdownNode[];
}
interface LinkNode {
  type: "Link";
  /** Undefined if the link shows its URL. */
  text?: MarkdownNode;
  url: string;
}
export type NavigationType = "Customize" | "Browse" | "Guide" | "LinkedRoles";
export type MentionKind =
  | { kind: "User" | "Role" | "Channel"; id: string }
  | { kind: "Command"; name: string; subcommandGroup?: string; subcommand?: string; id: string }
  | { kind: "GuildNavigation"; navigationType: NavigationType; id?: string }
  | { kind: "Everyone" | "Here" };
interface MentionNode {
  type: "Mention";
  kind: MentionKind;
}
export type TimestampStyle =
  | "ShortTime"
  | "LongTime"
  | "ShortDate"
  | "LongDate"
  | "ShortDateTime"
  | "LongDateTime"
  | "ShortDateShortTime"
  | "ShortDateMediumTime"
  | "RelativeTime";
export interface TimestampNode {
  type: "Timestamp";
  /** Seconds since 1970. */
  timestamp: number;
  style: TimestampStyle;
}
export type EmojiKind =
  | { kind: "Standard"; raw: string; codepoints: string; name: string }
  | { kind: "Custom"; name: string; id: string; animated: boolean };
export interface EmojiNode {
  type: "Emoji";
  kind: EmojiKind;
}
export type TableAlignment = "Left" | "Right" | "Center" | "None";
interface TableNode {
  type: "Table";
  header: TableRow;
  alignments: TableAlignment[];
  rows: TableRow[];
}
export interface TableRow {
  cells: { children: MarkdownNode[] }[];
}
