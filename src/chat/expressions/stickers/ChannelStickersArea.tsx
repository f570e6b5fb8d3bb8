import { t } from "@lingui/core/macro";
import { TrashIcon } from "@phosphor-icons/react/dist/csr/Trash";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { isAnimatedSticker } from "@/stores/expressions/GuildStickerStore";
import { PendingStickerStore } from "@/stores/expressions/PendingStickerStore";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import { GifBadge } from "../picker/GifBadge";
import styles from "./Sticker.module.css";
import { StickerImage } from "./StickerImage";

/** Shows, above the text field, the sticker that will be sent with the next message. */
export const ChannelStickersArea = observer(function ChannelStickersArea({ channelId }: { channelId: Id }) {
  const sticker = PendingStickerStore.getPendingSticker(channelId);
  if (!sticker) return null;
  return (
    <div className={styles.area}>
      <span className={styles.thumbnail}>
        <StickerImage sticker={sticker} />
        {isAnimatedSticker(sticker) && <GifBadge />}
      </span>
      <span className={styles.texts}>
        <bdi>:{sticker.name}:</bdi>
        {sticker.description && <small>{sticker.description}</small>}
      </span>
      <Tooltip text={t`Remove sticker`} position="top">
        <button
          type="button"
          aria-label={t`Remove sticker`}
          className={styles.remove}
          onClick={() => PendingStickerStore.removePendingSticker(channelId)}
        >
          <TrashIcon size={18} />
        </button>
      </Tooltip>
    </div>
  );
});
