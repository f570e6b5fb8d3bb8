import type { Block } from "./Block";
import { createClosingMarks, findClosingMark } from "./closingMarks";
import type { AlertType, MarkdownNode } from "./MarkdownNode";
import { MarkdownParserFlags } from "./MarkdownParserFlags";

const { BLOCKQUOTES, MULTILINE_BLOCKQUOTES, ALERTS, HEADINGS, LISTS } = MarkdownParserFlags;
const MAX_QUOTE = 409_600;
const MAX_SPOILER = 40_960;

export type ParseBlocks = (text: string, flags: number) => MarkdownNode[];

const ALERT = /^\[!([A-Z]+)\]\s*/;
const ALERT_TYPES: Record<string, AlertType> = {
  NOTE: "Note",
  TIP: "Tip",
  IMPORTANT: "Important",
  WARNING: "Warning",
  CAUTION: "Caution",
};

/** What a line quotes; null for a line that is no quote, such as ">_<". */
function readQuoteLine(line: string): string | null {
  const trimmed = line.trimStart();
  if (trimmed === ">  ") return "";
  return trimmed.startsWith("> ") ? trimmed.slice(2) : null;
}

export const opensQuote = (line: string): boolean => readQuoteLine(line) !== null;

/** "> " before each line. */
export function readQuote(lines: readonly string[], start: number, flags: number, parse: ParseBlocks): Block {
  let content = "";
  let next = start;
  for (; next < lines.length && content.length <= MAX_QUOTE; next++) {
    const quoted = readQuoteLine(lines[next]!);
    if (quoted === null) break;
    content += content ? `\n${quoted}` : quoted;
  }
  const inner = flags & ~BLOCKQUOTES;
  const alert = flags & ALERTS ? readAlert(content, inner, parse) : null;
  return { nodes: [alert ?? { type: "Blockquote", children: parse(content, inner) }], next };
}

/** A quote whose first line is a mark such as "[!NOTE]". */
function readAlert(content: string, flags: number, parse: ParseBlocks): MarkdownNode | null {
  const [mark, name = ""] = ALERT.exec(content) ?? [];
  const alertType = ALERT_TYPES[name];
  if (!mark || !alertType) return null;
  const body = content
    .slice(mark.length)
    .split("\n")
    .map((line) => (/^\s*(?:-|\d+\.)/.test(line) ? line.trimEnd() : line.trim()))
    .join("\n")
    .replace(/\n{3,}/g, "\n\n")
    .trim();
  return { type: "Alert", alertType, children: spaceLists(parse(body, flags | HEADINGS | LISTS)) };
}

/** One line break before a list and one after it, however the author spaced them. */
function spaceLists(nodes: readonly MarkdownNode[]): MarkdownNode[] {
  const isList = (index: number) => nodes[index]?.type === "List";
  return nodes.flatMap<MarkdownNode>((node, index) => {
    if (node.type !== "Text") return [node];
    let { content } = node;
    if (isList(index - 1) && content.trim()) content = `\n${content.trim()}`;
    if (isList(index + 1)) content = content.replace(/(?<!\s)\s+$/, "\n");
    return content.trim() || !isList(index + 1) ? [{ type: "Text", content }] : [];
  });
}

/** ">>> " once, for everything that follows. */
export function readLongQuote(lines: readonly string[], start: number, flags: number, parse: ParseBlocks): Block {
  let content = lines[start]!.trimStart().slice(4);
  let next = start + 1;
  for (; next < lines.length && content.length <= MAX_QUOTE; next++) content += `\n${lines[next]}`;
  const children = parse(content, (flags & ~MULTILINE_BLOCKQUOTES) | BLOCKQUOTES);
  return { nodes: [{ type: "Blockquote", children }], next };
}

/** The line from `start` on that closes a spoiler, or -1. */
export function findSpoilerEnd(lines: readonly string[], start: number): number {
  let length = 0;
  for (let index = start; index < lines.length && length <= MAX_SPOILER; index++) {
    if (lines[index]!.includes("||")) return index;
    length += lines[index]!.length + 1;
  }
  return -1;
}

/** Two bars that are closed on a later line, which is `end`. */
export function readBlockSpoiler(
  lines: readonly string[],
  start: number,
  end: number,
  flags: number,
  parse: ParseBlocks,
): Block {
  const content = [...lines.slice(start, end), lines[end]!.slice(0, lines[end]!.indexOf("||"))].join("\n");
  const children = parse(content.slice(content.indexOf("||") + 2).trim(), flags);
  const rest = lines[end]!.slice(lines[end]!.indexOf("||") + 2);
  return { nodes: [{ type: "Spoiler", isBlock: true, children }], rest, next: end + 1 };
}

/** Where a spoiler opens in a paragraph that doesn't close it, or -1. "a || b" with its blanks opens none. */
export function findOpenSpoiler(text: string): number {
  if (!text.includes("||")) return -1;
  const marks = createClosingMarks(text);
  for (let position = 0; position < text.length; ) {
    const character = text[position]!;
    let mark = character === "`" ? character : text.startsWith("||", position) ? "||" : "";
    while (character === "`" && text[position + mark.length] === character) mark += character;
    const close = mark ? findClosingMark(marks, mark, position) : -1;
    if (close >= 0) position = close + mark.length;
    else if (mark === "||" && !/[ \t|]/.test(text[position + 2] ?? "")) return position;
    else position += mark.length || (character === "\\" ? 2 : 1);
  }
  return -1;
}
