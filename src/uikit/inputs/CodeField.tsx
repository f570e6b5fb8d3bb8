import type { ChangeEvent } from "react";
import { TextField, type TextFieldProps } from "./TextField";

interface CodeFieldProps extends Omit<TextFieldProps, "type"> {
  /** Asks phones for the keyboard with digits. Not where backup codes are taken, too, as those have letters. */
  isNumeric?: boolean;
  /** The code has capitals alone, so small letters are typed for them. */
  isUpperCase?: boolean;
}

/** A code that was sent or generated. It hands over its text without blanks: apps show "291 354", mails add some. */
export function CodeField({ isNumeric, isUpperCase, onChange, ...rest }: CodeFieldProps) {
  function handleChange(event: ChangeEvent<HTMLInputElement>) {
    const { target } = event;
    const typed = target.value.replace(/\s/g, "");
    const code = isUpperCase ? typed.toUpperCase() : typed;
    if (code !== target.value) {
      const caret = target.value.slice(0, target.selectionStart ?? undefined).replace(/\s/g, "").length;
      target.value = code;
      target.setSelectionRange(caret, caret);
    }
    onChange?.(event);
  }
  return (
    <TextField
      autoComplete="one-time-code"
      spellCheck={false}
      autoCapitalize={isUpperCase ? "characters" : undefined}
      inputMode={isNumeric ? "numeric" : undefined}
      {...rest}
      onChange={handleChange}
    />
  );
}
