import type { MarkdownNode } from "./MarkdownNode";

/** What a construct parser found at a place: its node, and where the text goes on. */
export interface Token {
  node: MarkdownNode;
  end: number;
}
