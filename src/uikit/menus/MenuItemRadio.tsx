import type { ReactNode } from "react";
import { classes } from "../styles/classes";
import styles from "./Menu.module.css";
import { useCloseMenu } from "./MenuContext";
import { MenuRow, type MenuRowProps } from "./MenuRow";

interface MenuItemRadioProps extends MenuRowProps {
  selected: boolean;
  onSelect?: () => void;
  closeOnSelect?: boolean;
  children: ReactNode;
}

export function MenuItemRadio({ selected, onSelect, closeOnSelect = false, ...rest }: MenuItemRadioProps) {
  const closeMenu = useCloseMenu();
  return (
    <MenuRow
      {...rest}
      role="menuitemradio"
      aria-checked={selected}
      trailing={<span className={classes(styles.radio, selected && styles.selected)} />}
      onClick={() => {
        onSelect?.();
        if (closeOnSelect) closeMenu();
      }}
    />
  );
}
