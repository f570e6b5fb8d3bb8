/*
 * Draws a row of tabs whose selection belongs to the parent. A click only reports the tab's id,
 * and the marked tab changes once the parent passes a new `selectedTab`. The style sheet gets the
 * tab count and the selected position as custom properties.
 */
import type { CSSProperties, ReactNode } from "react";
import { classes } from "../styles/classes";
import styles from "./SegmentedTabs.module.css";

interface SegmentedTabsProps<Id extends string> {
  tabs: readonly { id: Id; label: ReactNode }[];
  selectedTab: Id;
  onTabChange: (id: Id) => void;
  ariaLabel: string;
  className?: string;
}

/** A compact row of equally wide tabs. */
export function SegmentedTabs<Id extends string>({
  tabs,
  selectedTab,
  onTabChange,
  ariaLabel,
  className,
}: SegmentedTabsProps<Id>) {
  // Counts from zero: the second of three tabs gives 1, with a count of 3. It is -1 if no tab has
  // the selected id.
  const index = tabs.findIndex(({ id }) => id === selectedTab);
  return (
    <div
      role="tablist"
      aria-label={ariaLabel}
      className={classes(styles.track, className)}
      style={{ "--count": tabs.length, "--index": index } as CSSProperties}
    >
      <span className={styles.indicator} />
      {tabs.map(({ id, label }) => (
        <button
          key={id}
          type="button"
          role="tab"
          aria-selected={id === selectedTab}
          className={styles.tab}
          onClick={() => onTabChange(id)}
        >
          {label}
        </button>
      ))}
    </div>
  );
}
