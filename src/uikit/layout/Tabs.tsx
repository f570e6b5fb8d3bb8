/*
 * Draws a tab list in a horizontal scroller and moves its selection by click or key. The parent
 * holds the active tab, so both ways only report a key through `onTabChange`. Only the active tab
 * has a `tabIndex` of 0, so the Tab key stops once in the list and other keys move within it.
 */
import { Fragment, type KeyboardEvent, type ReactNode } from "react";
import { getReadingKey } from "../keybinds/getReadingKey";
import { Scroller } from "./Scroller";
import styles from "./Tabs.module.css";

interface TabsProps<Key extends string> {
  tabs: readonly { key: Key; label: ReactNode }[];
  activeTab: Key;
  onTabChange: (key: Key) => void;
  "aria-label"?: string;
  /** Draws a control that belongs to a tab. It comes after all tabs, because a tab list may only contain tabs. */
  renderTabSibling?: (key: Key) => ReactNode;
}

const MOVES: Readonly<Record<string, (index: number, count: number) => number>> = {
  // Adding `count` keeps the remainder from being negative: from index 0 of 4 tabs, (0 - 1 + 4) %
  // 4 gives 3, the last tab.
  ArrowLeft: (index, count) => (index - 1 + count) % count,
  ArrowRight: (index, count) => (index + 1) % count,
  Home: () => 0,
  End: (_, count) => count - 1,
};

/** An underlined strip of tabs. Arrow keys move between tabs and select them. */
export function Tabs<Key extends string>({
  tabs,
  activeTab,
  onTabChange,
  "aria-label": label,
  renderTabSibling,
}: TabsProps<Key>) {
  function handleKeyDown(event: KeyboardEvent<HTMLElement>, index: number) {
    const move = MOVES[getReadingKey(event.key)];
    // Other keys keep their default action, such as Enter and Space, which click the focused
    // button.
    if (!move) return;
    event.preventDefault();
    const next = move(index, tabs.length);
    onTabChange(tabs[next]!.key);
    // Finds the button by position, which works because the tab list holds the tabs alone, in the
    // order of `tabs`.
    event.currentTarget.parentElement?.querySelectorAll<HTMLElement>('[role="tab"]')[next]?.focus();
  }

  return (
    <Scroller orientation="horizontal" reserveScrollbarTrack={false}>
      <div className={styles.strip}>
        <div role="tablist" aria-label={label} className={styles.tabs}>
          {tabs.map((tab, index) => (
            <button
              key={tab.key}
              type="button"
              role="tab"
              aria-selected={tab.key === activeTab}
              tabIndex={tab.key === activeTab ? 0 : -1}
              className={styles.tab}
              onClick={() => onTabChange(tab.key)}
              onKeyDown={(event) => handleKeyDown(event, index)}
            >
              {tab.label}
            </button>
          ))}
        </div>
        {renderTabSibling && tabs.map(({ key }) => <Fragment key={key}>{renderTabSibling(key)}</Fragment>)}
      </div>
    </Scroller>
  );
}
