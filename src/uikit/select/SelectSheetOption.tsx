import { CheckIcon } from "@phosphor-icons/react/dist/csr/Check";
import type { ReactNode, Ref } from "react";
import { classes } from "../styles/classes";
import styles from "./Select.module.css";

interface SelectSheetOptionProps {
  ref?: Ref<HTMLButtonElement>;
  isSelected: boolean;
  disabled?: boolean;
  onSelect: () => void;
  children: ReactNode;
}

export function SelectSheetOption({ ref, isSelected, disabled, onSelect, children }: SelectSheetOptionProps) {
  return (
    <button
      ref={ref}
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
