import { useLingui } from "@lingui/react/macro";
import { useRef } from "react";
import type { Editor } from "@/chat/composer/editor/Editor";
import { EditorEmojiButton } from "@/chat/composer/editor/EditorEmojiButton";
import { EditorField } from "@/chat/composer/editor/EditorField";
import { MessageCharacterCounter } from "@/chat/composer/editor/MessageCharacterCounter";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import styles from "./ForwardModal.module.css";

interface ForwardCommentProps {
  editor: Editor;
  /** The forwarded message's channel, whose members, roles and emoji are suggested. */
  channel?: ChannelRecord;
  isBusy: boolean;
}

export function ForwardComment({ editor, channel, isBusy }: ForwardCommentProps) {
  const { t } = useLingui();
  const frame = useRef<HTMLDivElement>(null);
  return (
    <div ref={frame} className={styles.comment} data-focus-ring="within">
      <EditorField
        editor={editor}
        channel={channel}
        frame={frame}
        aria-label={t`Add a comment (optional)`}
        placeholder={t`Add a comment (optional)`}
        readOnly={isBusy}
        className={styles.field}
      />
      <MessageCharacterCounter editor={editor} />
      <EditorEmojiButton editor={editor} channelId={channel?.id} position="top-end" disabled={isBusy} />
    </div>
  );
}
