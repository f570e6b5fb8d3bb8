import { CheckIcon } from "@phosphor-icons/react/dist/csr/Check";
import type { ReactNode } from "react";
import { classes } from "../styles/classes";
import styles from "./Select.module.css";

interface SelectSheetOptionProps {
  isSelected: boolean;
  disabled?: boolean;
  onSelect: () => void;
  children: ReactNode;
}

export function SelectSheetOption({ isSelected, disabled, onSelect, children }: SelectSheetOptionProps) {
  return (
    <button
      type="button"
      aria-pressed={isSelected}
      disabled={disabled}
      className={classes(styles.option, styles.sheetOption)}
      onClick={onSelect}
    >
      <span className={styles.optionLabel}>{children}</span>
      {isSelected && <CheckIcon size={20} weight="bold" />}
    </button>
  );
}
