import { useLingui } from "@lingui/react/macro";
import type { ReactNode } from "react";
import { BottomSheet } from "./BottomSheet";
import styles from "./MenuBottomSheet.module.css";
import { type MenuSheetEntry, MenuSheetItem } from "./MenuSheetItem";

const SNAP_POINTS = [0, 0.6, 1];

interface MenuBottomSheetProps {
  isOpen: boolean;
  onClose: () => void;
  groups: readonly { items: readonly MenuSheetEntry[] }[];
  title?: string;
  headerContent?: ReactNode;
  showCloseButton?: boolean;
}

/** What a context menu is on phones. Its items leave it open: close it where they should. */
export function MenuBottomSheet({ groups, headerContent, showCloseButton = false, ...sheet }: MenuBottomSheetProps) {
  const { t } = useLingui();
  return (
    <BottomSheet
      {...sheet}
      aria-label={sheet.title ?? t`Context menu`}
      snapPoints={SNAP_POINTS}
      showCloseButton={showCloseButton}
      disableDefaultHeader={!sheet.title && !showCloseButton}
    >
      <div className={styles.groups}>
        {headerContent}
        {groups.map(({ items }) => (
          <div key={items.map(({ label }) => label).join()} className={styles.group}>
            {items.map((item) => (
              <MenuSheetItem key={item.label} item={item} />
            ))}
          </div>
        ))}
      </div>
    </BottomSheet>
  );
}
