import type { MarkdownNode } from "./MarkdownNode";

/** Appends nodes to a list, and merges adjacent text nodes. */
export function appendNodes(list: MarkdownNode[], nodes: readonly MarkdownNode[]): void {
  for (const node of nodes) {
    const last = list.at(-1);
    if (node.type !== "Text") list.push(node);
    else if (last?.type === "Text") list[list.length - 1] = { type: "Text", content: last.content + node.content };
    else if (node.content) list.push(node);
  }
}
