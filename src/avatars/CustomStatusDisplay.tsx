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
  /** Whose status is shown, as it changes. */
  userId?: string;
  /** Shown in its place. */
  customStatus?: CustomStatus | null;
  /** Cut from there on, with the whole text in a tooltip; 0 shows all of it. */
  maxLines?: number;
  /** Draws an emoji without words large. */
  allowJumboEmoji?: boolean;
  /** A moving emoji doesn't wait for the pointer. */
  alwaysAnimate?: boolean;
  /** False leaves the emoji alone. */
  showText?: boolean;
  /** Makes the emoji a button, in a status that isn't one itself. */
  onEmojiPress?: (status: CustomStatus) => void;
  /** Makes it a button, which without a status offers to set one. */
  onEdit?: () => void;
  className?: string;
}

/** What somebody says of themselves: an emoji, a few words, or both. */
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
        {/* A blank, where a margin would go by the page's direction and not by the text's. */}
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
