import { observer } from "mobx-react-lite";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { classes } from "@/uikit/styles/classes";
import styles from "./AttachmentMosaic.module.css";
import { AttachmentMosaicItem } from "./AttachmentMosaicItem";
import type { SizedAttachment } from "./attachments";
import { fitInto, getAttachmentMediaBox } from "./mediaSize";

interface AttachmentMosaicProps {
  attachments: readonly SizedAttachment[];
  message: MessageRecord;
}

const MOSAIC_WIDTH = 430;

/** How many tiles stand in each row, from the top, by how many there are. */
const ROWS: Record<number, readonly number[]> = {
  2: [2],
  4: [2, 2],
  5: [2, 3],
  6: [3, 3],
  7: [1, 3, 3],
  8: [2, 3, 3],
  9: [3, 3, 3],
  10: [1, 3, 3, 3],
};

/** A message's pictures and videos: one in its own shape, several as tiles of one picture. */
export const AttachmentMosaic = observer(function AttachmentMosaic({ attachments, message }: AttachmentMosaicProps) {
  const [first, ...others] = attachments;
  if (!first) return null;
  if (others.length === 0) {
    const size = fitInto(getAttachmentMediaBox(message), first);
    return (
      <div className={styles.single} style={{ width: size.width, aspectRatio: `${size.width} / ${size.height}` }}>
        <AttachmentMosaicItem attachment={first} message={message} size={size} isWhole />
      </div>
    );
  }
  if (attachments.length === 3)
    return (
      <div className={classes(styles.mosaic, styles.three)}>
        {attachments.map((attachment) => (
          <AttachmentMosaicItem
            key={attachment.id}
            attachment={attachment}
            message={message}
            size={{ width: MOSAIC_WIDTH * (attachment === first ? 0.66 : 0.33), height: 0 }}
          />
        ))}
      </div>
    );

  const rows = ROWS[attachments.length] ?? Array(Math.ceil(attachments.length / 3)).fill(3);
  let next = 0;
  return (
    <div className={styles.mosaic}>
      {rows.map((count) => {
        const row = attachments.slice(next, next + count);
        next += count;
        return (
          <div key={row[0]?.id} className={styles.row} data-count={count}>
            {row.map((attachment) => (
              <AttachmentMosaicItem
                key={attachment.id}
                attachment={attachment}
                message={message}
                size={{ width: MOSAIC_WIDTH / count, height: 0 }}
              />
            ))}
          </div>
        );
      })}
    </div>
  );
});
