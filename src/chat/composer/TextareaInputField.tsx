import type { ComponentProps, KeyboardEvent, Ref } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { TextareaAutosize } from "@/uikit/inputs/TextareaAutosize";
import { classes } from "@/uikit/styles/classes";
import styles from "./TextareaInputField.module.css";

interface TextareaInputFieldProps extends Omit<ComponentProps<"textarea">, "onChange" | "value" | "ref"> {
  ref?: Ref<HTMLTextAreaElement>;
  value: string;
  onChange: (text: string) => void;
  /** Enter on a keyboard. With Shift, and on phones, it begins a new line. */
  onEnter: () => void;
}

/** The field that messages are written in. */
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
    <TextareaAutosize
      {...rest}
      spellCheck
      data-channel-textarea
      className={classes(styles.field, className)}
      value={value}
      onChange={(event) => onChange(event.target.value)}
      onKeyDown={handleKeyDown}
    />
  );
}
