import type { ChangeEvent } from "react";
import { toLatinDigits } from "@/core/util/toLatinDigits";
import { TextField, type TextFieldProps } from "./TextField";

interface CodeFieldProps extends Omit<TextFieldProps, "type"> {
  /** Opens the keyboard with digits on phones. Not for fields that also take backup codes, which contain letters. */
  isNumeric?: boolean;
  /** For codes such as "K237-7UN7": writes them in capitals, and adds the hyphen if it is left out. */
  isMailed?: boolean;
}

const clean = (text: string) => toLatinDigits(text.replace(/\s/g, ""));

/** A field for a code from a mail or an authenticator app. Removes spaces: apps show "291 354", and mails add some. */
export function CodeField({ isNumeric, isMailed, onChange, ...rest }: CodeFieldProps) {
  function handleChange(event: ChangeEvent<HTMLInputElement>) {
    const { target } = event;
    const typed = clean(target.value);
    const code = isMailed ? typed.toUpperCase().replace(/^([A-Z\d]{4})([A-Z\d]{4})$/, "$1-$2") : typed;
    if (code !== target.value) {
      let caret = clean(target.value.slice(0, target.selectionStart ?? undefined)).length;
      if (code.length > typed.length && caret > 4) caret++;
      target.value = code;
      target.setSelectionRange(caret, caret);
    }
    onChange?.(event);
  }
  return (
    <TextField
      autoComplete="one-time-code"
      autoCapitalize={isMailed ? "characters" : undefined}
      spellCheck={false}
      inputMode={isNumeric ? "numeric" : undefined}
      {...rest}
      onChange={handleChange}
    />
  );
}
