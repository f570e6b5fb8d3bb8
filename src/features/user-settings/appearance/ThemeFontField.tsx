import { useState } from "react";
import { TextField } from "@/uikit/inputs/TextField";

interface ThemeFontFieldProps {
  label: string;
  /** The value in the style sheet, trimmed. */
  value: string;
  placeholder?: string;
  onChange: (fonts: string | null) => void;
}

/** A field for fonts. Keeps outer spaces while the user types, and removes characters that would end the CSS value. */
export function ThemeFontField({ value, onChange, ...field }: ThemeFontFieldProps) {
  const [typed, setTyped] = useState(value);
  return (
    <TextField
      {...field}
      value={typed.trim() === value ? typed : value}
      spellCheck={false}
      onChange={({ target }) => {
        const text = target.value.replace(/[;{}*\\]/g, "");
        setTyped(text);
        onChange(text.trim() || null);
      }}
    />
  );
}
