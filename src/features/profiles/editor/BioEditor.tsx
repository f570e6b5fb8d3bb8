import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { useId, useRef } from "react";
import { CharacterCounter } from "@/chat/composer/editor/CharacterCounter";
import { useEditor } from "@/chat/composer/editor/Editor";
import { EditorEmojiButton } from "@/chat/composer/editor/EditorEmojiButton";
import { EditorField } from "@/chat/composer/editor/EditorField";
import { useFieldEditor } from "@/chat/composer/editor/useFieldEditor";
import type { Id } from "@/core/wire/common";
import type { UserRecord } from "@/stores/users/UserRecord";
import { errorIdOf, FieldSet, getFrameClass } from "@/uikit/inputs/FieldSet";
import { classes } from "@/uikit/styles/classes";
import { OrvaniteLink } from "./OrvaniteLink";
import styles from "./ProfileEditor.module.css";

export const MAX_BIO_LENGTH_PREMIUM = 320;

/** Returns the text that counts towards the length limit. It has the names of custom emoji, but not their ids. */
const getCounted = (markup: string) => markup.replace(/<a?(:\w+:)\d+>/g, "$1");

interface BioEditorProps {
  user: UserRecord;
  guildId?: Id;
  /** The bio as markup. */
  value: string;
  onChange: (markup: string) => void;
  error?: string;
  disabled: boolean;
}

export const BioEditor = observer(function BioEditor({
  user,
  guildId,
  value,
  onChange,
  error,
  disabled,
}: BioEditorProps) {
  const id = useId();
  const frame = useRef<HTMLDivElement>(null);
  const editor = useFieldEditor(value, onChange, guildId, getCounted);
  const globalBio = useEditor(user.bio ?? "").text;
  return (
    <FieldSet
      id={id}
      label={t`About Me`}
      labelRight={
        <CharacterCounter
          currentLength={editor.length}
          maxLength={user.maxBioLength}
          isPremium={user.isPremium()}
          premiumMaxLength={MAX_BIO_LENGTH_PREMIUM}
        />
      }
      error={error}
      footer={
        guildId || user.isPremium() ? (
          t`You can use links and Markdown to format your text.`
        ) : (
          <Trans>
            You can use links and Markdown to format your text. With{" "}
            <span className={styles.together}>
              <OrvaniteLink />,
            </span>{" "}
            you can write up to {MAX_BIO_LENGTH_PREMIUM} characters.
          </Trans>
        )
      }
    >
      <div
        ref={frame}
        className={classes(getFrameClass({ isInvalid: Boolean(error) }), styles.bio, disabled && styles.dimmed)}
        data-focus-ring="within"
      >
        <EditorField
          id={id}
          name="bio"
          editor={editor}
          frame={frame}
          placeholder={(guildId && globalBio) || t`Early riser, late replier. Ask me about my houseplants.`}
          maxLength={user.maxBioLength}
          minRows={4}
          maxRows={4}
          disabled={disabled}
          aria-invalid={Boolean(error) || undefined}
          aria-describedby={error ? errorIdOf(id) : undefined}
          className={styles.bioText}
        />
        <EditorEmojiButton editor={editor} disabled={disabled} />
      </div>
    </FieldSet>
  );
});
