import { EMOJI_SHORTCODE } from "@/stores/expressions/unicodeEmoji";
import type { MarkdownNode } from "./parser/MarkdownNode";

const MAX_JUMBO = 6;

/** One to six emoji and nothing else are drawn large. */
export function isJumbo(nodes: readonly MarkdownNode[]): boolean {
  let count = 0;
  for (const node of nodes) {
    if (node.type === "Emoji") count++;
    else if (node.type !== "Text") return false;
    else if (node.content.search(EMOJI_SHORTCODE) === 0) count++;
    else if (node.content.trim()) return false;
  }
  return count >= 1 && count <= MAX_JUMBO;
}
