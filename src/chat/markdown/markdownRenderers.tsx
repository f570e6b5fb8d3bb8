import { createElement, Fragment, type ReactNode } from "react";
import { AlertRenderer } from "./AlertRenderer";
import { CodeBlockRenderer } from "./CodeBlockRenderer";
import { EmojiRenderer } from "./EmojiRenderer";
import { LinkRenderer } from "./LinkRenderer";
import { ListRenderer } from "./ListRenderer";
import type { RenderOptions } from "./MarkdownOptions";
import { MentionRenderer } from "./MentionRenderer";
import styles from "./markup.module.css";
import type { MarkdownNode, MarkdownNodeType } from "./parser/MarkdownNode";
import { MarkdownContext } from "./parser/parseMarkdown";
import { SpoilerRenderer } from "./SpoilerRenderer";
import { TimestampRenderer } from "./TimestampRenderer";

type NodeOf<Type, Node = MarkdownNode> = Node extends { type: infer Own } ? (Type extends Own ? Node : never) : never;
type RenderChildren = (nodes: readonly MarkdownNode[]) => ReactNode;
type Renderers = {
  readonly [Type in MarkdownNodeType]: (
    node: NodeOf<Type>,
    renderChildren: RenderChildren,
    options: RenderOptions,
    siblings: readonly MarkdownNode[],
  ) => ReactNode;
};

/** Sets the heading's id. The prefix prevents a clash with the app's own ids: a heading may be called "root". */
function setHeadingId(heading: HTMLElement | null): void {
  const words = heading?.textContent.toLowerCase().match(/[a-z0-9]+/g);
  if (heading && words) heading.id = ["heading", ...words].join("-");
}

/** Returns the heading's depth in the outline. Authors choose levels by their size, and may skip some. */
function getHeadingDepth(heading: NodeOf<"Heading">, siblings: readonly MarkdownNode[]): number {
  let { level } = heading;
  let depth = 0;
  for (const node of siblings.slice(0, siblings.indexOf(heading)).reverse()) {
    if (node.type !== "Heading" || node.level >= level) continue;
    level = node.level;
    depth++;
  }
  return depth;
}

/** Renders each type of node. Simple formatting has no components, for speed: a list can have thousands of nodes. */
const markdownRenderers: Renderers = {
  // A reply preview has one line.
  Text: ({ content }, _, { context }) =>
    context === MarkdownContext.RESTRICTED_INLINE_REPLY ? content.replace(/\s+/g, " ") : content,
  Strong: (node, render) => <strong>{render(node.children)}</strong>,
  Emphasis: (node, render) => <em>{render(node.children)}</em>,
  Underline: (node, render) => <u>{render(node.children)}</u>,
  Strikethrough: (node, render) => <s>{render(node.children)}</s>,
  Sequence: (node, render) => render(node.children),
  InlineCode: ({ content }) => <code className={styles.inlineCode}>{content.replace(/\s+/g, " ")}</code>,
  Subtext: (node, render) => <small className={styles.subtext}>{render(node.children)}</small>,
  Heading: (node, render, { messageId }, siblings) =>
    createElement(
      `h${node.level}`,
      {
        className: styles.heading,
        ref: node.level < 4 ? setHeadingId : undefined,
        // In the page's outline, the heading is below its author's name, or below the title of a dialog or list.
        "aria-level": (messageId ? 4 : 3) + getHeadingDepth(node, siblings),
      },
      render(node.children),
    ),
  Blockquote: (node, render) => <blockquote className={styles.blockquote}>{render(node.children)}</blockquote>,
  Alert: (node, render) => <AlertRenderer type={node.alertType}>{render(node.children)}</AlertRenderer>,
  List: (node, render) => <ListRenderer node={node} renderChildren={render} />,
  CodeBlock: (node) => <CodeBlockRenderer node={node} />,
  Spoiler: (node, render, { channelId, isInert }) => (
    <SpoilerRenderer node={node} channelId={channelId} isInert={isInert}>
      {render(node.children)}
    </SpoilerRenderer>
  ),
  Link: (node, render, options) => (
    <LinkRenderer
      url={node.url}
      isPreview={options.context === MarkdownContext.RESTRICTED_INLINE_REPLY}
      isInert={options.isInert}
    >
      {node.text && render([node.text])}
    </LinkRenderer>
  ),
  Mention: ({ kind }, _, { channelId, isInert }) => (
    <MentionRenderer mention={kind} channelId={channelId} isInert={isInert} />
  ),
  Timestamp: (node) => <TimestampRenderer node={node} />,
  Emoji: ({ kind }, _, options) => <EmojiRenderer emoji={kind} options={options} />,
  // No `MarkdownContext` allows tables.
  Table: () => {
    throw new Error("unsupported");
  },
};

/** Renders a list of nodes. They need no keys, as their order never changes. */
export function renderNodes(nodes: readonly MarkdownNode[], options: RenderOptions): ReactNode {
  const render: RenderChildren = (children) => renderNodes(children, options);
  const drawn = nodes.map((node) => markdownRenderers[node.type](node as never, render, options, nodes));
  return drawn.length === 1 ? drawn[0] : createElement(Fragment, null, ...drawn);
}
