import { CaretRightIcon } from "@phosphor-icons/react/dist/csr/CaretRight";
import type { Icon } from "@phosphor-icons/react/dist/lib/types";
import type { ReactNode } from "react";
import { usePressable } from "../buttons/usePressable";
import { classes } from "../styles/classes";
import styles from "./MobileSettingsList.module.css";

interface MobileSettingsRowProps {
  label: ReactNode;
  icon: Icon;
  badge?: ReactNode;
  onClick: () => void;
  /** A destructive action, which opens no page. */
  danger?: boolean;
  opensPage?: boolean;
}

export function MobileSettingsRow({
  label,
  icon: RowIcon,
  badge,
  onClick,
  danger,
  opensPage = !danger,
}: MobileSettingsRowProps) {
  const { isPressed, onPointerDown } = usePressable();
  return (
    <button
      type="button"
      className={classes(styles.row, danger && styles.danger, isPressed && styles.pressed)}
      onPointerDown={onPointerDown}
      onClick={onClick}
    >
      <RowIcon size={22} />
      <span className={styles.label}>{label}</span>
      {badge}
      {opensPage && <CaretRightIcon size={16} weight="bold" className={styles.arrow} />}
    </button>
  );
}
