import { useState } from "react";
import { TextField } from "@/uikit/inputs/TextField";

interface ThemeFontFieldProps {
  label: string;
  /** As the style sheet has it, trimmed. */
  value: string;
  placeholder?: string;
  onChange: (fonts: string | null) => void;
}

/** Keeps the blanks being typed, and keeps out what would end the declaration. */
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
