/*
 * Renders a controlled text field whose text is kept by the parent: typing and the clear button
 * report through `onChange`, and the new text comes back as `value`. A ref to the input lets the
 * shortcut, the clear button and the Escape callback move the focus.
 */
import { t } from "@lingui/core/macro";
import { MagnifyingGlassIcon } from "@phosphor-icons/react/dist/csr/MagnifyingGlass";
import { XIcon } from "@phosphor-icons/react/dist/csr/X";
import { observer } from "mobx-react-lite";
import { useEffect, useRef, useState } from "react";
import { TextField } from "@/uikit/inputs/TextField";
import { getLatinKey } from "@/uikit/keybinds/getLatinKey";
import { useEscape } from "@/uikit/layers/useEscape";
import styles from "./SettingsSearch.module.css";

interface SettingsSearchProps {
  value: string;
  onChange: (text: string) => void;
}

/** The search field of the settings. It also handles Ctrl+F, because the browser would only search the open page. */
export const SettingsSearch = observer(function SettingsSearch({ value, onChange }: SettingsSearchProps) {
  const field = useRef<HTMLInputElement>(null);
  const [isFocused, setIsFocused] = useState(false);
  // The callback only takes the focus away, so the search text and its results stay.
  useEscape(isFocused, () => field.current?.blur());

  useEffect(() => {
    function handleKeyDown(event: KeyboardEvent) {
      // Lower case makes the shortcut work with Caps Lock on, and `metaKey` covers Command on a
      // Mac.
      if (getLatinKey(event).toLowerCase() !== "f" || !(event.ctrlKey || event.metaKey)) return;
      event.preventDefault();
      event.stopPropagation();
      field.current?.focus();
    }
    // The capture phase runs before the handlers of elements further down, so stopping the event
    // keeps it from them. The removal must also pass `true`, or the listener would stay.
    document.addEventListener("keydown", handleKeyDown, true);
    return () => document.removeEventListener("keydown", handleKeyDown, true);
  }, []);

  return (
    <search className={styles.search}>
      <TextField
        ref={field}
        aria-label={t`Search settings`}
        placeholder={t`Search settings`}
        value={value}
        onChange={(event) => onChange(event.target.value)}
        onFocus={() => setIsFocused(true)}
        onBlur={() => setIsFocused(false)}
        leftIcon={<MagnifyingGlassIcon size={16} weight="bold" />}
        rightElement={
          value && (
            <button
              type="button"
              className={styles.clear}
              aria-label={t`Clear search`}
              onClick={() => {
                onChange("");
                // The button disappears along with the text, so the focus has to go somewhere
                // useful.
                field.current?.focus();
              }}
            >
              <XIcon size={14} weight="bold" />
            </button>
          )
        }
      />
    </search>
  );
});
