import { observer } from "mobx-react-lite";
import { getStickerUrl } from "@/core/api/imageUrls";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { useHover } from "@/uikit/hooks/useHover";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./MessageStickers.module.css";

const GIF = 4;
const ALWAYS = 0;
const NEVER = 2;

export function MessageStickers({ stickers }: Pick<MessageRecord, "stickers">) {
  return (
    <div className={styles.stickers}>
      {stickers.map((sticker) => (
        <MessageSticker key={sticker.id} sticker={sticker} />
      ))}
    </div>
  );
}

const MessageSticker = observer(function MessageSticker({ sticker }: { sticker: MessageRecord["stickers"][number] }) {
  const [ref, isHovered] = useHover();
  const { id, name, format_type } = sticker;
  const mode = UserSettingsStore.getAnimateStickers();
  const isMoving = format_type === GIF && (mode === ALWAYS || (mode !== NEVER && isHovered));
  return (
    <Tooltip text={name}>
      <img
        ref={ref}
        src={getStickerUrl({ id, animated: isMoving })}
        alt={name}
        width={160}
        height={160}
        loading="lazy"
        draggable={false}
      />
    </Tooltip>
  );
});
