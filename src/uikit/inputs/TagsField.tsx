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

/** A field for up to ten different tags. */
export const TagsField = observer(function TagsField({ value, onChange, error, disabled }: TagsFieldProps) {
  const [text, setText] = useState("");
  // Whether the last tag of `value` is still in the text field. It is saved even if the user doesn't press "Add".
  const [isTyping, setIsTyping] = useState(false);
  const tags = isTyping ? value.slice(0, -1) : value;
  const count = tags.length;
  const isClosed = disabled || count >= MAX_TAGS;

  function type(text: string) {
    const typed = text.trim();
    const isNew = typed !== "" && !tags.includes(typed);
    setText(text);
    setIsTyping(isNew);
    onChange(isNew ? [...tags, typed] : [...tags]);
  }

  function add() {
    if (!isTyping) return;
    setText("");
    setIsTyping(false);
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
          <Button compact fitContent variant="secondary" disabled={isClosed || !isTyping} onClick={add}>
            {t`Add`}
          </Button>
        }
        onChange={(event) => type(event.target.value)}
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
                  onClick={() => onChange(value.filter((other) => other !== tag))}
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
