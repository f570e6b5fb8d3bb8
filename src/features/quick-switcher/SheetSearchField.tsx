import { MagnifyingGlassIcon } from "@phosphor-icons/react/dist/csr/MagnifyingGlass";
import { XIcon } from "@phosphor-icons/react/dist/csr/X";
import { type ComponentProps, useRef } from "react";
import { TextField } from "@/uikit/inputs/TextField";
import styles from "./QuickSwitcherBottomSheet.module.css";

interface SheetSearchFieldProps extends ComponentProps<"input"> {
  clearLabel: string;
  onClear: () => void;
}

export function SheetSearchField({ clearLabel, onClear, ...rest }: SheetSearchFieldProps) {
  const field = useRef<HTMLInputElement>(null);

  function handleClear() {
    onClear();
    field.current?.focus();
  }

  return (
    <div className={styles.field}>
      <TextField
        ref={field}
        aria-label={rest.placeholder}
        inputMode="search"
        autoComplete="off"
        spellCheck={false}
        {...rest}
        className={styles.input}
        leftIcon={<MagnifyingGlassIcon size={18} weight="bold" />}
        rightElement={
          rest.value && (
            <button type="button" className={styles.clear} aria-label={clearLabel} onClick={handleClear}>
              <XIcon size={16} weight="bold" />
            </button>
          )
        }
      />
    </div>
  );
}
