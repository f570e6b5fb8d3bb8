/*
 * Wraps a page's content in a scroller and an error boundary, and mounts the scroll spy after that
 * content. The pane owns the scroller's ref and hands it to the spy, which measures and scrolls
 * through it.
 */
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { type ReactNode, useRef } from "react";
import { ErrorBoundary } from "../layout/ErrorBoundary";
import { Scroller } from "../layout/Scroller";
import type { ScrollerHandle } from "../layout/ScrollerHandle";
import styles from "./SettingsDialog.module.css";
import { useSettings } from "./SettingsNavigation";
import { SettingsScrollSpy } from "./SettingsScrollSpy";

interface SettingsPaneProps {
  children: ReactNode;
  /** Set for search results: they start at their top, whichever section was open before. */
  isResults?: boolean;
}

/** The scroll container of a settings page. */
export const SettingsPane = observer(function SettingsPane({ children, isResults }: SettingsPaneProps) {
  const scroller = useRef<ScrollerHandle>(null);
  // A tab without `isLoaded`, or no open tab at all, counts as loaded. While a page is still
  // loading the spy stays unmounted, since it would find no sections to scroll to.
  const isLoaded = useSettings().tab?.isLoaded?.() ?? true;
  return (
    <Scroller ref={scroller} className={styles.scroller} data-settings-scroll-container>
      <div className={styles.page}>
        <ErrorBoundary
          fallback={
            <p className={styles.notice}>
              <Trans>This settings section failed to render. Try reopening settings.</Trans>
            </p>
          }
        >
          {children}
          {isLoaded && !isResults && <SettingsScrollSpy scroller={scroller} />}
        </ErrorBoundary>
      </div>
    </Scroller>
  );
});
