import { t } from "@lingui/core/macro";
import { PencilSimpleIcon } from "@phosphor-icons/react/dist/csr/PencilSimple";
import { SmileyIcon } from "@phosphor-icons/react/dist/csr/Smiley";
import { observer } from "mobx-react-lite";
import { type CSSProperties, useRef } from "react";
import { type CustomStatus, normalizeCustomStatus } from "@/core/api/CustomStatus";
import { PresenceStore } from "@/stores/presence/PresenceStore";
import { classes } from "@/uikit/styles/classes";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./CustomStatusDisplay.module.css";
import { StatusEmoji } from "./StatusEmoji";

interface CustomStatusDisplayProps {
  /** The user whose current status is shown. */
  userId?: string;
  /** Shown instead of the user's current status. */
  customStatus?: CustomStatus | null;
  /** Text beyond these lines is cut, and a tooltip shows all of it. 0 means no limit. */
  maxLines?: number;
  /** Enlarges an emoji that has no text beside it. */
  allowJumboEmoji?: boolean;
  /** Animates the emoji even if the pointer isn't on it. */
  alwaysAnimate?: boolean;
  /** False shows only the emoji. */
  showText?: boolean;
  /** Makes the emoji a button. Ignored with `onEdit`. */
  onEmojiPress?: (status: CustomStatus) => void;
  /** Makes the whole status a button. Without a status, the button offers to set one. */
  onEdit?: () => void;
  className?: string;
}

/** A user's custom status: an emoji, a text, or both. */
export const CustomStatusDisplay = observer(function CustomStatusDisplay({
  userId,
  customStatus = userId ? PresenceStore.getCustomStatus(userId) : null,
  maxLines = 1,
  allowJumboEmoji = false,
  alwaysAnimate,
  showText = true,
  onEmojiPress,
  onEdit,
  className,
}: CustomStatusDisplayProps) {
  const content = useRef<HTMLSpanElement>(null);
  const status = normalizeCustomStatus(customStatus);
  if (!status) {
    return onEdit ? (
      <button
        type="button"
        data-small
        className={classes(styles.editable, styles.placeholder, className)}
        onClick={onEdit}
      >
        <SmileyIcon size={14} />
        {t`Set a custom status`}
      </button>
    ) : null;
  }

  const text = showText && status.text?.replace(/[\r\n]+/g, " ").trim();
  const isCut = () => {
    const { scrollWidth = 0, clientWidth = 0, scrollHeight = 0, clientHeight = 0 } = content.current ?? {};
    return scrollWidth > clientWidth || scrollHeight > clientHeight;
  };
  const emoji = (status.emojiId || status.emojiName) && (
    <StatusEmoji status={status} isJumbo={allowJumboEmoji && !text} alwaysAnimate={alwaysAnimate} />
  );
  const shown = (
    <Tooltip text={() => isCut() && text} maxWidth="xl">
      <span
        ref={content}
        dir="auto"
        className={classes(styles.status, maxLines === 1 && styles.oneLine, maxLines > 1 && styles.clamped, className)}
        style={{ "--max-lines": maxLines } as CSSProperties}
      >
        {emoji && onEmojiPress && !onEdit ? (
          <button type="button" onClick={() => onEmojiPress(status)}>
            {emoji}
          </button>
        ) : (
          emoji
        )}
        {/* A space instead of a margin: a margin would follow the direction of the page, not of the text. */}
        {emoji && text && " "}
        {text}
      </span>
    </Tooltip>
  );
  if (!onEdit) return shown;
  return (
    <button type="button" data-small className={styles.editable} onClick={onEdit}>
      {shown}
      {!text && <PencilSimpleIcon size={12} weight="bold" />}
    </button>
  );
});
