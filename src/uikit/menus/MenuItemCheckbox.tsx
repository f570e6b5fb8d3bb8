import type { ReactNode } from "react";
import { Checkbox } from "../inputs/Checkbox";
import { useCloseMenu } from "./MenuContext";
import { MenuRow, type MenuRowProps } from "./MenuRow";

interface MenuItemCheckboxProps extends Omit<MenuRowProps, "hint"> {
  checked: boolean;
  onChange?: (isChecked: boolean) => void;
  description?: ReactNode;
  /** By default the menu stays open, so that the user can change several items. */
  closeOnChange?: boolean;
  children: ReactNode;
}

export function MenuItemCheckbox({
  checked,
  onChange,
  description,
  closeOnChange = false,
  ...rest
}: MenuItemCheckboxProps) {
  const closeMenu = useCloseMenu();
  return (
    <MenuRow
      {...rest}
      role="menuitemcheckbox"
      aria-checked={checked}
      hint={description}
      trailing={<Checkbox aria-hidden checked={checked} variant="menu" size={20} />}
      onClick={() => {
        onChange?.(!checked);
        if (closeOnChange) closeMenu();
      }}
    />
  );
}
