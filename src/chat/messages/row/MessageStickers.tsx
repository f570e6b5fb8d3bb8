import { observer } from "mobx-react-lite";
import { GuildIcon } from "@/avatars/GuildIcon";
import { getMediaMenuHandler } from "@/chat/media/actions/getMediaMenuHandler";
import { getStickerUrl } from "@/core/api/imageUrls";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { GuildStickerStore } from "@/stores/expressions/GuildStickerStore";
import { GuildStore } from "@/stores/guilds/GuildStore";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { useHover } from "@/uikit/hooks/useHover";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./MessageStickers.module.css";

// A sticker's `format_type`, and two values of the setting for animated stickers.
const GIF = 4;
const ALWAYS = 0;
const NEVER = 2;

interface MessageStickersProps {
  message: MessageRecord;
  isPreview: boolean;
}

export function MessageStickers(props: MessageStickersProps) {
  return (
    <div className={styles.stickers}>
      {props.message.stickers.map((sticker) => (
        <MessageSticker key={sticker.id} sticker={sticker} {...props} />
      ))}
    </div>
  );
}

const MessageSticker = observer(function MessageSticker({
  sticker: { id, name, format_type },
  ...props
}: MessageStickersProps & { sticker: MessageRecord["stickers"][number] }) {
  const [ref, isHovered] = useHover();
  const mode = UserSettingsStore.getAnimateStickers();
  const isMoving = format_type === GIF && (mode === ALWAYS || (mode !== NEVER && isHovered));
  const record = GuildStickerStore.getStickerById(id);
  const guild = GuildStore.getGuild(record?.guildId);
  const src = getStickerUrl({ id, animated: format_type === GIF });
  const item = { type: "image", src, originalSrc: src, naturalWidth: 320, naturalHeight: 320, title: name } as const;
  const describe = () => (
    <>
      {name}
      {guild && (
        <span className={styles.guild}>
          <GuildIcon guild={guild} size={16} />
          {guild.name}
        </span>
      )}
    </>
  );
  return (
    <Tooltip text={describe}>
      <img
        ref={ref}
        src={getStickerUrl({ id, animated: isMoving })}
        alt={record?.description || name}
        width={160}
        height={160}
        loading="lazy"
        draggable={false}
        onContextMenu={getMediaMenuHandler({ ...props, item })}
      />
    </Tooltip>
  );
});
