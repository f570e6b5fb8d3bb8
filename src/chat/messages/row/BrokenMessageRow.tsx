import { Trans } from "@lingui/react/macro";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { classes } from "@/uikit/styles/classes";
import styles from "./MessageRow.module.css";

/** Replaces a row that threw. It keeps the row's attributes, so that scrolling and the menu (Delete) still work. */
export function BrokenMessageRow({ message, itemKey }: { message: MessageRecord; itemKey?: string }) {
  return (
    <article
      tabIndex={-1}
      data-item={itemKey}
      data-message-id={message.id}
      data-channel-id={message.channelId}
      className={classes(styles.row, styles.broken)}
    >
      <Trans>Error rendering content</Trans>
    </article>
  );
}
