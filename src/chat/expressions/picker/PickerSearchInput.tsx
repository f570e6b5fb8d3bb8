import { t } from "@lingui/core/macro";
import { ArrowLeftIcon } from "@phosphor-icons/react/dist/csr/ArrowLeft";
import { MagnifyingGlassIcon } from "@phosphor-icons/react/dist/csr/MagnifyingGlass";
import { observer } from "mobx-react-lite";
import { type ReactNode, useRef } from "react";
import { CloseButton } from "@/uikit/buttons/CloseButton";
import { TextField, type TextFieldProps } from "@/uikit/inputs/TextField";
import styles from "./ExpressionPicker.module.css";
import { usePickerTypeToFocus } from "./usePickerTypeToFocus";

interface PickerSearchInputProps extends Omit<TextFieldProps, "onChange"> {
  value: string;
  onChange: (text: string) => void;
  /** Adds a back button that clears the text. */
  showBackButton?: boolean;
  /** Drawn after the field. */
  children?: ReactNode;
}

/** The search row at the top of every picker. */
export const PickerSearchInput = observer(function PickerSearchInput(props: PickerSearchInputProps) {
  const { onChange, showBackButton, children, ...field } = props;
  const input = useRef<HTMLInputElement>(null);
  usePickerTypeToFocus(input);

  function clear() {
    onChange("");
    input.current?.focus();
  }

  return (
    <div className={styles.header}>
      {showBackButton && (
        <button type="button" aria-label={t`Clear search`} className={styles.iconButton} onClick={clear}>
          <ArrowLeftIcon size={18} />
        </button>
      )}
      <div className={styles.search}>
        <TextField
          aria-label={field.placeholder}
          maxLength={100}
          autoComplete="off"
          spellCheck={false}
          {...field}
          ref={input}
          leftIcon={<MagnifyingGlassIcon size={18} />}
          rightElement={field.value && <CloseButton aria-label={t`Clear search`} onClick={clear} />}
          onChange={(event) => onChange(event.target.value)}
        />
      </div>
      {children}
    </div>
  );
});
