import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { getEmojiUrl, getEmojiVectorUrl } from "@/core/api/imageUrls";
import { EmojiStore } from "@/stores/expressions/EmojiStore";
import { codePointKey } from "@/stores/expressions/emojiSequences";
import { type EmojiIdentity, getEmojiColonText } from "@/stores/expressions/reactionEmoji";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { Button } from "@/uikit/buttons/Button";
import { BottomSheet } from "@/uikit/sheets/BottomSheet";
import styles from "./Emoji.module.css";

const SNAP_POINTS = [0, 0.4, 0.5];

interface EmojiInfoBottomSheetProps {
  isOpen: boolean;
  onClose: () => void;
  emoji: EmojiIdentity & { animated?: boolean };
  /** Shows who reacted with the emoji. Only set for a reaction. */
  onShowReactors?: () => void;
}

/** Shows one emoji enlarged, with its name and origin. */
export const EmojiInfoBottomSheet = observer(function EmojiInfoBottomSheet(props: EmojiInfoBottomSheetProps) {
  const { emoji, onShowReactors, ...sheet } = props;
  const { id, name, animated } = emoji;
  const url = id ? `${getEmojiUrl({ id, animated })}?size=240&quality=lossless` : getEmojiVectorUrl(codePointKey(name));
  const guild = id ? GuildStore.getGuild(EmojiStore.getEmojiById(id)?.guildId) : undefined;
  const title = getEmojiColonText(emoji);
  return (
    <BottomSheet {...sheet} aria-label={title} snapPoints={SNAP_POINTS} initialSnap={2} showCloseButton={false}>
      <div className={styles.info}>
        {url ? (
          <img src={url} alt={name} draggable={false} className={styles.large} />
        ) : (
          <span className={styles.large}>{name}</span>
        )}
        <bdi>{title}</bdi>
        {guild ? t`From ${{ guildName: guild.name }}` : id ? t`From another server` : t`Default emoji`}
      </div>
      {onShowReactors && (
        <Button
          variant="secondary"
          fitContainer
          onClick={() => {
            sheet.onClose();
            onShowReactors();
          }}
        >
          {t`See who reacted`}
        </Button>
      )}
    </BottomSheet>
  );
});
