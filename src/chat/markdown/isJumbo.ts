import { EMOJI_SHORTCODE } from "@/stores/expressions/unicodeEmoji";
import type { MarkdownNode } from "./parser/MarkdownNode";

const MAX_JUMBO = 6;
const SHORTCODE_FIRST = new RegExp(`^${EMOJI_SHORTCODE.source}`);

/** Returns whether the text is only one to six emoji, which are shown enlarged. */
export function isJumbo(nodes: readonly MarkdownNode[]): boolean {
  let count = 0;
  for (const node of nodes) {
    if (node.type === "Emoji") count++;
    else if (node.type !== "Text") return false;
    else if (SHORTCODE_FIRST.test(node.content)) count++;
    else if (node.content.trim()) return false;
  }
  return count >= 1 && count <= MAX_JUMBO;
}
