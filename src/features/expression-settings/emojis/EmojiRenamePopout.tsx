import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { ChangeEvent } from "react";
import { Button } from "@/uikit/buttons/Button";
import { useForm } from "@/uikit/forms/useForm";
import { TextField } from "@/uikit/inputs/TextField";
import styles from "../ExpressionSettings.module.css";
import { MAX_EMOJI_NAME } from "./editEmoji";

interface EmojiRenamePopoutProps {
  initialName: string;
  /** Rejects if saving fails, after telling the user why. */
  onSave: (name: string) => Promise<void>;
  onClose: () => void;
}

export const EmojiRenamePopout = observer(function EmojiRenamePopout(props: EmojiRenamePopoutProps) {
  const { initialName, onSave, onClose } = props;
  const form = useForm({
    initialValues: { name: initialName },
    describe: () => ({}),
    async onSubmit({ name }) {
      if (name !== undefined) await onSave(name);
      onClose();
    },
  });

  // Filtered in the element itself, so that the caret stays where the user is typing.
  function handleChange({ target }: ChangeEvent<HTMLInputElement>) {
    const caret = target.value.slice(0, target.selectionStart ?? 0).replace(/\W/g, "").length;
    target.value = target.value.replace(/\W/g, "");
    target.setSelectionRange(caret, caret);
    form.setValue("name", target.value);
  }

  return (
    <form className={styles.rename} onSubmit={form.handleSubmit}>
      <TextField
        label={t`Rename Emoji`}
        placeholder={t`Emoji name`}
        footer={t`2-32 characters, letters, numbers, underscores.`}
        value={form.values.name}
        maxLength={MAX_EMOJI_NAME}
        onChange={handleChange}
      />
      <div className={styles.buttons}>
        <Button compact fitContent variant="secondary" onClick={onClose}>
          {t`Cancel`}
        </Button>
        <Button compact fitContent type="submit" disabled={form.values.name.length < 2} submitting={form.isSubmitting}>
          {t`Save`}
        </Button>
      </div>
    </form>
  );
});
