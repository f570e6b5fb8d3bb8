import { Trans } from "@lingui/react/macro";
import { Component, type ErrorInfo, type ReactNode } from "react";
import { Logger } from "@/core/util/Logger";
import styles from "./markup.module.css";

const log = new Logger("Markdown");

/** One text that can't be drawn must not take the whole list with it. */
export class MarkdownErrorBoundary extends Component<{ children: ReactNode }, { hasError: boolean }> {
  override state = { hasError: false };

  static getDerivedStateFromError() {
    return { hasError: true };
  }

  override componentDidCatch(error: Error, info: ErrorInfo) {
    log.error("Error rendering markdown:", error, info.componentStack);
  }

  override render() {
    if (!this.state.hasError) return this.props.children;
    return (
      <span className={styles.error}>
        <Trans>Error rendering content</Trans>
      </span>
    );
  }
}
