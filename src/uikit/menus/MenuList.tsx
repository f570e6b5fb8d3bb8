import type { ComponentProps, KeyboardEvent } from "react";
import { classes } from "../styles/classes";
import styles from "./Menu.module.css";
import { MENU_ITEMS } from "./menuItems";

const STEPS: Record<string, (index: number, count: number) => number> = {
  ArrowDown: (index, count) => (index + 1) % count,
  ArrowUp: (index, count) => (index <= 0 ? count : index) - 1,
  Home: () => 0,
  End: (_, count) => count - 1,
};

const textOf = (element: Element | null) => element?.textContent?.trim().toLowerCase() ?? "";

function findByKey(items: HTMLElement[], index: number, key: string) {
  const fromHere = [...items.slice(index + 1), ...items.slice(0, index + 1)];
  return fromHere.find((item) => textOf(item).startsWith(key.toLowerCase()));
}

interface MenuListProps extends ComponentProps<"div"> {
  /** For `InlineMenu`. */
  isInline?: boolean;
}

/**
 * The menu container: arrow keys move the focus; a letter activates a shortcut or jumps to the next item starting with
 * it.
 */
export function MenuList({ isInline = false, className, children, ...rest }: MenuListProps) {
  function handleKeyDown(event: KeyboardEvent<HTMLDivElement>) {
    const { key } = event;
    const items = [...event.currentTarget.querySelectorAll<HTMLElement>(MENU_ITEMS)];
    const index = items.indexOf(document.activeElement as HTMLElement);
    const step = STEPS[key];
    const isLetter = key.length === 1 && key !== " " && !event.ctrlKey && !event.metaKey && !event.altKey;
    const byShortcut =
      isLetter && items.find((item) => textOf(item.querySelector("[data-shortcut]")) === key.toLowerCase());
    if (!step && !isLetter && (key !== "Tab" || isInline)) return;
    event.preventDefault();
    event.stopPropagation();
    if (byShortcut) byShortcut.click();
    else if (step && items.length > 0) items[step(index, items.length)]?.focus();
    else if (isLetter) findByKey(items, index, key)?.focus();
  }

  return (
    <div
      tabIndex={-1}
      {...rest}
      role="menu"
      data-focus-ring="off"
      className={classes(isInline ? styles.inline : styles.menu, className)}
      onKeyDown={handleKeyDown}
    >
      {children}
    </div>
  );
}
