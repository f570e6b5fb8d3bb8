import type { CSSProperties, ReactNode } from "react";
import styles from "./markup.module.css";
import type { ListItem, ListNode, MarkdownNode } from "./parser/MarkdownNode";

interface ListRendererProps {
  node: ListNode;
  renderChildren: (nodes: readonly MarkdownNode[]) => ReactNode;
}

interface Run {
  first: number;
  items: ListItem[];
}

/** Begins a new list where the numbers aren't consecutive, so that all items keep the number that the author wrote. */
function splitRuns(items: readonly ListItem[]): Run[] {
  const runs: Run[] = [];
  for (const item of items) {
    const run = runs.at(-1);
    const expected = run ? run.first + run.items.length : 1;
    const number = item.ordinal ?? expected;
    if (run && number === expected) run.items.push(item);
    else runs.push({ first: number, items: [item] });
  }
  return runs;
}

export function ListRenderer({ node, renderChildren }: ListRendererProps) {
  const renderItems = (items: readonly ListItem[]) =>
    // biome-ignore lint/suspicious/noArrayIndexKey: a parsed list never changes
    items.map((item, index) => <li key={index}>{renderChildren(item.children)}</li>);
  if (!node.ordered) return <ul className={styles.list}>{renderItems(node.items)}</ul>;
  return splitRuns(node.items).map(({ first, items }, index) => {
    const digits = String(first + items.length - 1).length;
    return (
      <ol
        // biome-ignore lint/suspicious/noArrayIndexKey: a parsed list never changes
        key={index}
        start={first}
        className={styles.list}
        style={{ "--totalCharacters": digits } as CSSProperties}
      >
        {renderItems(items)}
      </ol>
    );
  });
}
