import { Trans } from "@lingui/react/macro";
import { Component, type ErrorInfo, type ReactNode } from "react";
import { Logger } from "@/core/util/Logger";
import { isJumbo } from "./isJumbo";
import type { MarkdownOptions } from "./MarkdownOptions";
import { renderNodes } from "./markdownRenderers";
import styles from "./markup.module.css";
import { MarkdownContext, parseMarkdown, parseOnce } from "./parser/parseMarkdown";

interface MarkdownContentProps {
  content: string;
  options?: MarkdownOptions;
  /** The object that the text belongs to, for example its message. The parsed text is cached as long as that exists. */
  owner?: object;
}

const log = new Logger("Markdown");

const DEFAULT_OPTIONS: MarkdownOptions = { context: MarkdownContext.STANDARD_WITHOUT_JUMBO };

/**
 * Shows a user's text with the formatting that `options.context` allows. An error in one text doesn't break the list
 * around it.
 */
export class MarkdownContent extends Component<MarkdownContentProps, { hasError: boolean }> {
  override state = { hasError: false };

  static getDerivedStateFromError() {
    return { hasError: true };
  }

  override componentDidCatch(error: Error, info: ErrorInfo) {
    log.error("Error rendering markdown:", error, info.componentStack);
  }

  override render() {
    if (!this.state.hasError) return draw(this.props);
    return (
      <span className={styles.error}>
        <Trans>Error rendering content</Trans>
      </span>
    );
  }
}

function draw({ content, options = DEFAULT_OPTIONS, owner }: MarkdownContentProps): ReactNode {
  const { context } = options;
  try {
    const nodes = owner ? parseOnce(owner, content, context) : parseMarkdown({ content, context }).nodes;
    const shouldJumboEmojis = context === MarkdownContext.STANDARD_WITH_JUMBO && isJumbo(nodes);
    const drawn = renderNodes(nodes, { ...options, shouldJumboEmojis });
    const isOneLine = context === MarkdownContext.RESTRICTED_INLINE_REPLY;
    return isOneLine ? <span className={styles.inlineFormat}>{drawn}</span> : drawn;
  } catch (error) {
    log.error(`Error parsing markdown (${context}):`, error);
    return content;
  }
}
