/*
 * Draws a search field with room beside it for further controls. It keeps no state: the parent
 * owns `query` and must update it in `onSearch`, or typing has no effect. The placeholder also
 * serves as the field's accessible name.
 */
import { MagnifyingGlassIcon } from "@phosphor-icons/react/dist/csr/MagnifyingGlass";
import type { ReactNode } from "react";
import { TextField } from "@/uikit/inputs/TextField";
import styles from "./ExpressionSettings.module.css";

interface ExpressionToolbarProps {
  placeholder: string;
  query: string;
  onSearch: (text: string) => void;
  /** The switch between layouts. */
  children: ReactNode;
}

export function ExpressionToolbar({ placeholder, query, onSearch, children }: ExpressionToolbarProps) {
  return (
    <div className={styles.toolbar}>
      <TextField
        aria-label={placeholder}
        placeholder={placeholder}
        value={query}
        leftIcon={<MagnifyingGlassIcon size={18} />}
        onChange={(event) => onSearch(event.target.value)}
      />
      {children}
    </div>
  );
}
