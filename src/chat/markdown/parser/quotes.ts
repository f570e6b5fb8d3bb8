import type { Block } from "./Block";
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

/** Returns the quoted text of a line, or null for a line that is no quote, such as ">_<". */
function readQuoteLine(line: string): string | null {
  const trimmed = line.trimStart();
  if (trimmed === ">  ") return "";
  return trimmed.startsWith("> ") ? trimmed.slice(2) : null;
}

export const opensQuote = (line: string): boolean => readQuoteLine(line) !== null;

/** Reads a quote with "> " before each of its lines. */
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

/** Returns an alert if the quote begins with a mark such as "[!NOTE]", or null otherwise. */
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

/** Leaves one line break before and after a list, however many the author wrote. */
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

/** Reads a quote that begins with ">>> " and contains the whole rest of the text. */
export function readLongQuote(lines: readonly string[], start: number, flags: number, parse: ParseBlocks): Block {
  let content = lines[start]!.trimStart().slice(4);
  let next = start + 1;
  for (; next < lines.length && content.length <= MAX_QUOTE; next++) content += `\n${lines[next]}`;
  const children = parse(content, (flags & ~MULTILINE_BLOCKQUOTES) | BLOCKQUOTES);
  return { nodes: [{ type: "Blockquote", children }], next };
}

/** Reads a spoiler that is closed on a later line. Returns null if it isn't closed. */
export function readBlockSpoiler(
  lines: readonly string[],
  start: number,
  flags: number,
  parse: ParseBlocks,
): Block | null {
  let source = lines[start]!.trimStart().slice(2);
  for (let next = start + 1; next < lines.length && source.length <= MAX_SPOILER; next++) {
    const line = lines[next]!;
    const end = line.indexOf("||");
    source += `\n${end < 0 ? line : line.slice(0, end)}`;
    if (end < 0) continue;
    const children = parse(source.trim(), flags);
    return { nodes: [{ type: "Spoiler", isBlock: true, source, children }], rest: line.slice(end + 2), next: next + 1 };
  }
  return null;
}
