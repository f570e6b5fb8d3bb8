import type { Block } from "./Block";
import type { CodeBlockNode, MarkdownNode } from "./MarkdownNode";

const FENCE = /^\s*(`{3,})/;
const MAX_CONTENT = 409_600;

export const opensCodeBlock = (line: string): boolean => FENCE.test(line);

/** Finds the closing fence in a line, and the text after it. `surplus`: extra backticks, which are shown as text. */
function findClosingFence(line: string, fence: string): { start: number; surplus: string; rest: string } | null {
  const start = line.indexOf(fence);
  if (start < 0) return null;
  let end = start + fence.length;
  while (line[end] === "`") end++;
  const rest = line.slice(end);
  if (rest && !/^[ \t]/.test(rest)) return null;
  return { start, surplus: rest ? "" : line.slice(start + fence.length, end), rest };
}

/** Reads fenced code. `opening` is the line with the opening fence, without any text before the fence. */
export function readCodeBlock(lines: readonly string[], index: number, opening = lines[index]!): Block {
  const [prefix = "", fence = "```"] = FENCE.exec(opening) ?? [];
  const indentation = " ".repeat(prefix.length - fence.length);
  const undent = (line: string) =>
    indentation && line.startsWith(indentation) ? line.slice(indentation.length) : line;
  const head = opening.slice(prefix.length);

  const close = head.indexOf(fence);
  if (close >= 0) {
    const node: CodeBlockNode = { type: "CodeBlock", content: head.slice(0, close) };
    return { nodes: [node], rest: head.slice(close + fence.length), next: index + 1 };
  }

  let content = "";
  // Without any line of code, the text after the opening fence is not the language but the code.
  const toNode = (): CodeBlockNode =>
    content
      ? { type: "CodeBlock", language: head.trim() || undefined, content }
      : { type: "CodeBlock", content: head.trim() };
  let length = 0;
  for (let next = index + 1; next < lines.length; next++) {
    const line = lines[next]!;
    const closing = findClosingFence(line, fence);
    if (closing) {
      const before = undent(line.slice(0, closing.start));
      if (before.trim()) content += `${before}\n`;
      const nodes: MarkdownNode[] = [toNode()];
      if (closing.surplus) nodes.push({ type: "Text", content: closing.surplus });
      return { nodes, rest: closing.rest, next: next + 1 };
    }
    content += `${undent(line)}\n`;
    length += line.length + 1;
    if (length > MAX_CONTENT) return { nodes: [toNode()], next: next + 1 };
  }
  return { nodes: [toNode()], next: lines.length };
}

/** Whether inline code is still open at the end of a text, so that further backticks belong to it. */
export function endsInsideCode(text: string): boolean {
  let open = 0;
  for (const [{ length }] of text.matchAll(/`+/g)) {
    if (open === 0) open = length;
    else if (open === length) open = 0;
  }
  return open > 0;
}
