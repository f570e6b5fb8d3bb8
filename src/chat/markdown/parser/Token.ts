import type { MarkdownNode } from "./MarkdownNode";

/** The result of a parser for inline syntax: the node, and the position after it. */
export interface Token {
  node: MarkdownNode;
  end: number;
}
