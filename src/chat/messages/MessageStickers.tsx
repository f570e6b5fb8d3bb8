import { getStickerUrl } from "@/core/imageUrls";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./MessageStickers.module.css";

const GIF = 4;

export function MessageStickers({ stickers }: Pick<MessageRecord, "stickers">) {
  return (
    <div className={styles.stickers}>
      {stickers.map(({ id, name, format_type }) => (
        <Tooltip key={id} text={name}>
          <img
            src={getStickerUrl({ id, animated: format_type === GIF })}
            alt={name}
            width={160}
            height={160}
            loading="lazy"
            draggable={false}
          />
        </Tooltip>
      ))}
    </div>
  );
}
