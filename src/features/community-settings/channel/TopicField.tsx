import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useId, useRef } from "react";
import { EditorEmojiButton } from "@/chat/composer/editor/EditorEmojiButton";
import { EditorField } from "@/chat/composer/editor/EditorField";
import { useFieldEditor } from "@/chat/composer/editor/useFieldEditor";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { errorIdOf, FieldSet, getFrameClass } from "@/uikit/inputs/FieldSet";
import { classes } from "@/uikit/styles/classes";
import styles from "./TopicField.module.css";

const MAX_TOPIC_LENGTH = 1024;

interface TopicFieldProps {
  channel: ChannelRecord;
  /** The topic as markup. */
  value: string;
  error: string | undefined;
  onChange: (markup: string) => void;
}

export const TopicField = observer(function TopicField({ channel, value, error, onChange }: TopicFieldProps) {
  const id = useId();
  const frame = useRef<HTMLDivElement>(null);
  const editor = useFieldEditor(value, onChange, channel.guildId ?? undefined);

  const count = (
    <span className={classes(styles.count, editor.length > MAX_TOPIC_LENGTH && styles.over)}>
      {editor.length}/{MAX_TOPIC_LENGTH}
    </span>
  );
  return (
    <FieldSet id={id} label={t`Topic`} labelRight={count} error={error}>
      <div
        ref={frame}
        className={classes(getFrameClass({ isInvalid: Boolean(error) }), styles.frame)}
        data-focus-ring="within"
      >
        <EditorField
          id={id}
          name="topic"
          editor={editor}
          channel={channel}
          triggers={["emoji"]}
          frame={frame}
          placeholder={t`Add a topic to this channel`}
          maxLength={MAX_TOPIC_LENGTH}
          minRows={3}
          maxRows={6}
          aria-invalid={Boolean(error) || undefined}
          aria-describedby={error ? errorIdOf(id) : undefined}
          className={styles.text}
        />
        <EditorEmojiButton editor={editor} label={t`Insert emoji`} channelId={channel.id} />
      </div>
    </FieldSet>
  );
});
