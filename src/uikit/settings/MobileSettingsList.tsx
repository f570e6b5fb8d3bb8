import type { Icon } from "@phosphor-icons/react/dist/lib/types";
import { type ReactNode, useEffectEvent, useLayoutEffect, useRef } from "react";
import { Scroller } from "../layout/Scroller";
import type { ScrollerHandle } from "../layout/ScrollerHandle";
import styles from "./MobileSettingsList.module.css";
import { MobileSettingsRow } from "./MobileSettingsRow";

interface SettingsGroup<Tab> {
  id: string;
  heading?: string;
  tabs: readonly { type: Tab; label: string; icon: Icon; badge?: ReactNode }[];
  /** More rows at the end, such as those that delete something. */
  children?: ReactNode;
}

interface MobileSettingsListProps<Tab> {
  groups: readonly SettingsGroup<Tab>[];
  onTabSelect: (tab: Tab, label: string) => void;
  /** Stands after the last group. */
  footer?: ReactNode;
  /** The initial scroll position, in pixels. */
  position: number;
  onScroll: (position: number) => void;
}

/** The root list of the settings on phones. */
export function MobileSettingsList<Tab extends string>({
  groups,
  onTabSelect,
  footer,
  position,
  onScroll,
}: MobileSettingsListProps<Tab>) {
  const scroller = useRef<ScrollerHandle>(null);
  const restore = useEffectEvent(() => void scroller.current?.getScrollerNode()?.scrollTo({ top: position }));
  useLayoutEffect(() => restore(), []);
  return (
    <Scroller ref={scroller} onScroll={({ currentTarget }) => onScroll(currentTarget.scrollTop)}>
      <div className={styles.list}>
        {groups.map(({ id, heading, tabs, children }) => (
          <section key={id}>
            {heading && <h2 className={styles.heading}>{heading}</h2>}
            <div className={styles.rows}>
              {tabs.map(({ type, label, icon, badge }) => (
                <MobileSettingsRow
                  key={type}
                  label={label}
                  icon={icon}
                  badge={badge}
                  onClick={() => onTabSelect(type, label)}
                />
              ))}
              {children}
            </div>
          </section>
        ))}
        {footer}
      </div>
    </Scroller>
  );
}
