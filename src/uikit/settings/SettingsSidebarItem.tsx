import type { Icon } from "@phosphor-icons/react/dist/lib/types";
import { type ComponentProps, type KeyboardEvent, type ReactNode, useEffect, useRef } from "react";
import { getReadingKey } from "../keybinds/getReadingKey";
import { classes } from "../styles/classes";
import styles from "./SettingsSidebarItem.module.css";

interface SettingsSidebarItemProps extends Omit<ComponentProps<"button">, "onClick"> {
  label: ReactNode;
  icon: Icon;
  /** The icon's weight while the row is selected. */
  iconWeight?: "fill" | "bold";
  badge?: ReactNode;
  onClick: () => void;
  danger?: boolean;
  /** The id of the panel that the row opens. Without it, the row is a plain button, such as "Log Out". */
  controlsId?: string;
  selected?: boolean;
  /** Moves the focus into the panel after a keyboard activation. */
  onRequestContentFocus?: () => void;
}

const MOVES: Readonly<Record<string, (index: number, count: number) => number>> = {
  ArrowDown: (index, count) => (index + 1) % count,
  ArrowRight: (index, count) => (index + 1) % count,
  ArrowUp: (index, count) => (index - 1 + count) % count,
  ArrowLeft: (index, count) => (index - 1 + count) % count,
  Home: () => 0,
  End: (_, count) => count - 1,
};

/** One row of the settings' sidebar. Rows that open panels lie together in an element with "data-settings-tablist". */
export function SettingsSidebarItem({
  label,
  icon: RowIcon,
  iconWeight = "fill",
  badge,
  onClick,
  danger,
  controlsId,
  selected = false,
  onRequestContentFocus,
  ...rest
}: SettingsSidebarItemProps) {
  const row = useRef<HTMLButtonElement>(null);
  useEffect(() => {
    if (selected) row.current?.scrollIntoView({ block: "nearest" });
  }, [selected]);

  function handleKeyDown(event: KeyboardEvent<HTMLButtonElement>) {
    const move = MOVES[getReadingKey(event.key)];
    if (move) {
      event.preventDefault();
      const list = event.currentTarget.closest("[data-settings-tablist]");
      const tabs = [...(list?.querySelectorAll<HTMLElement>('[role="tab"]') ?? [])];
      tabs[move(tabs.indexOf(event.currentTarget), tabs.length)]?.focus();
    } else if (event.key === "Enter" || event.key === " ") {
      event.preventDefault();
      onClick();
      onRequestContentFocus?.();
    }
  }

  const tab = controlsId && {
    role: "tab",
    "aria-selected": selected,
    "aria-controls": selected ? controlsId : undefined,
    tabIndex: selected ? 0 : -1,
    onKeyDown: handleKeyDown,
  };
  return (
    <button
      {...tab}
      {...rest}
      ref={row}
      type="button"
      className={classes(styles.item, danger && styles.danger)}
      onClick={onClick}
    >
      <RowIcon size={20} weight={selected ? iconWeight : "regular"} />
      {label}
      {badge && <span className={styles.badge}>{badge}</span>}
    </button>
  );
}
