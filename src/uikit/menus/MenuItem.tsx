import type { MouseEventHandler, ReactNode } from "react";
import styles from "./Menu.module.css";
import { useCloseMenu } from "./MenuContext";
import { MenuRow, type MenuRowProps } from "./MenuRow";

interface MenuItemProps extends MenuRowProps {
  /** A letter that chooses the item while the menu is open. A combination such as "Ctrl+C" is only shown. */
  shortcut?: string;
  onClick?: MouseEventHandler;
  closeOnSelect?: boolean;
  children: ReactNode;
}

/** Returns "Control+C" for "Ctrl+C" and "Meta+C" for "⌘C", as `aria-keyshortcuts` demands. */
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
