import { Logger } from "@/core/util/Logger";
import { isJumbo } from "./isJumbo";
import { MarkdownErrorBoundary } from "./MarkdownErrorBoundary";
import type { MarkdownOptions } from "./MarkdownOptions";
import { renderNodes } from "./markdownRenderers";
import styles from "./markup.module.css";
import { MarkdownContext, parseMarkdown, parseOnce } from "./parser/parseMarkdown";

interface MarkdownContentProps {
  content: string;
  options?: MarkdownOptions;
  /** What the text belongs to, such as its message. It is parsed once for as long as that lives. */
  owner?: object;
}

const log = new Logger("Markdown");

const DEFAULT_OPTIONS: MarkdownOptions = { context: MarkdownContext.STANDARD_WITHOUT_JUMBO };

/** Draws a text that somebody wrote, with the formatting that its place allows. */
export function MarkdownContent(props: MarkdownContentProps) {
  return (
    <MarkdownErrorBoundary>
      <Content {...props} />
    </MarkdownErrorBoundary>
  );
}

function Content({ content, options = DEFAULT_OPTIONS, owner }: MarkdownContentProps) {
  const { context } = options;
  try {
    const nodes = owner ? parseOnce(owner, content, context) : parseMarkdown({ content, context }).nodes;
    const shouldJumboEmojis = context === MarkdownContext.STANDARD_WITH_JUMBO && isJumbo(nodes);
    const drawn = renderNodes(nodes, { ...options, shouldJumboEmojis });
    const isOneLine = context === MarkdownContext.RESTRICTED_INLINE_REPLY;
    return isOneLine ? <span className={styles.inlineFormat}>{drawn}</span> : drawn;
  } catch (error) {
    // What was written can be read without its formatting, too.
    log.error(`Error parsing markdown (${context}):`, error);
    return content;
  }
}
