import type { MarkdownNode } from "./MarkdownNode";

/** What a block parser has read. */
export interface Block {
  nodes: MarkdownNode[];
  /** The line on which the text goes on. */
  next: number;
  /** What follows the block on its last line: running text. */
  rest?: string;
}
