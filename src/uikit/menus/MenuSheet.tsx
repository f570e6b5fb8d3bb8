import type { ReactNode } from "react";
import { BottomSheet } from "../sheets/BottomSheet";
import styles from "./Menu.module.css";
import { MenuSheetContext } from "./MenuContext";
import { MenuList } from "./MenuList";

const SNAP_POINTS = [0, 0.6, 1];

interface MenuSheetProps {
  isOpen: boolean;
  onClose: () => void;
  title?: ReactNode;
  /** For screen readers. */
  name: string;
  backdropOpacity?: number;
  children: ReactNode;
}

/** A menu or submenu in the phone layout. */
export function MenuSheet({ title, name, children, ...sheet }: MenuSheetProps) {
  return (
    <BottomSheet {...sheet} title={title} aria-label={name} snapPoints={SNAP_POINTS} disableDefaultHeader={!title}>
      <MenuList isInline className={styles.sheet}>
        <MenuSheetContext value={true}>{children}</MenuSheetContext>
      </MenuList>
    </BottomSheet>
  );
}
