import type { MarkdownNode } from "./MarkdownNode";

/** The result of a block parser. */
export interface Block {
  nodes: MarkdownNode[];
  /** The index of the line after the block. */
  next: number;
  /** The text after the block, on the block's last line. */
  rest?: string;
}
