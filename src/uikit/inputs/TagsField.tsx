import { t } from "@lingui/core/macro";
import { XIcon } from "@phosphor-icons/react/dist/csr/X";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { Button } from "../buttons/Button";
import { isComposing } from "../keybinds/isComposing";
import styles from "./TagsField.module.css";
import { TextField } from "./TextField";

const MAX_TAGS = 10;
const MAX_TAG_LENGTH = 30;

interface TagsFieldProps {
  value: readonly string[];
  onChange: (tags: string[]) => void;
  error?: string;
  disabled?: boolean;
}

/** Up to ten distinct search words. */
export const TagsField = observer(function TagsField({ value: tags, onChange, error, disabled }: TagsFieldProps) {
  const [text, setText] = useState("");
  const count = tags.length;
  const isClosed = disabled || count >= MAX_TAGS;
  const typed = text.trim();

  function add() {
    if (!typed || isClosed || tags.includes(typed)) return;
    onChange([...tags, typed]);
    setText("");
  }

  return (
    <div>
      <TextField
        name="tags"
        label={t`Tags (${count}/${{ max: MAX_TAGS }})`}
        placeholder={t`Add a tag`}
        value={text}
        error={error}
        maxLength={MAX_TAG_LENGTH}
        disabled={isClosed}
        autoComplete="off"
        rightElement={
          <Button compact fitContent variant="secondary" disabled={isClosed || !typed} onClick={add}>
            {t`Add`}
          </Button>
        }
        onChange={(event) => setText(event.target.value)}
        onKeyDown={(event) => {
          if (event.key !== "Enter" || isComposing(event.nativeEvent)) return;
          event.preventDefault();
          add();
        }}
      />
      {count > 0 && (
        <ul className={styles.tags}>
          {tags.map((tag) => (
            <li key={tag}>
              <bdi>{tag}</bdi>
              {!disabled && (
                <button
                  type="button"
                  aria-label={t`Remove tag ${tag}`}
                  onClick={() => onChange(tags.filter((other) => other !== tag))}
                >
                  <XIcon size={12} weight="bold" />
                </button>
              )}
            </li>
          ))}
        </ul>
      )}
    </div>
  );
});
