import type { ComponentProps, KeyboardEvent, Ref } from "react";
import { MobileLayoutStore } from "@/core/MobileLayoutStore";
import { classes } from "@/uikit/classes";
import styles from "./TextareaInputField.module.css";

interface TextareaInputFieldProps extends Omit<ComponentProps<"textarea">, "onChange" | "value" | "ref"> {
  ref?: Ref<HTMLTextAreaElement>;
  value: string;
  onChange: (text: string) => void;
  /** Enter on a keyboard. With Shift, and on phones, it begins a new line. */
  onEnter: () => void;
}

/** A text field that grows with what is written in it. */
export function TextareaInputField({
  value,
  onChange,
  onEnter,
  onKeyDown,
  className,
  ...rest
}: TextareaInputFieldProps) {
  function handleKeyDown(event: KeyboardEvent<HTMLTextAreaElement>) {
    onKeyDown?.(event);
    if (event.defaultPrevented || event.nativeEvent.isComposing) return;
    if (event.key === "Enter" && !event.shiftKey && !MobileLayoutStore.enabled) {
      event.preventDefault();
      onEnter();
    }
  }

  return (
    // The copy of the text behind the field gives both their height.
    <div className={classes(styles.field, className)} data-text={`${value || rest.placeholder} `}>
      <textarea
        {...rest}
        rows={1}
        spellCheck
        data-channel-textarea
        value={value}
        onChange={(event) => onChange(event.target.value)}
        onKeyDown={handleKeyDown}
      />
    </div>
  );
}
