import type { MouseEventHandler, ReactNode } from "react";
import styles from "./Menu.module.css";
import { useCloseMenu } from "./MenuContext";
import { MenuRow, type MenuRowProps } from "./MenuRow";

interface MenuItemProps extends MenuRowProps {
  /** One letter, which chooses the item while the menu is open. */
  shortcut?: string;
  onClick?: MouseEventHandler;
  closeOnSelect?: boolean;
  children: ReactNode;
}

/** "Ctrl+C" and "⌘C", as browsers name them. */
const toKeyNames = (shortcut: string) => shortcut.replace("Ctrl+", "Control+").replace("⌘", "Meta+");

export function MenuItem({ shortcut, onClick, closeOnSelect = true, ...rest }: MenuItemProps) {
  const closeMenu = useCloseMenu();
  return (
    <MenuRow
      {...rest}
      aria-keyshortcuts={shortcut && toKeyNames(shortcut)}
      detail={
        shortcut && (
          <span className={styles.shortcut} data-shortcut aria-hidden>
            {shortcut}
          </span>
        )
      }
      onClick={(event) => {
        onClick?.(event);
        if (closeOnSelect) closeMenu();
      }}
    />
  );
}
