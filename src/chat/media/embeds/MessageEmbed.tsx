import { t } from "@lingui/core/macro";
import { XIcon } from "@phosphor-icons/react/dist/csr/X";
import { observer } from "mobx-react-lite";
import { useMemo } from "react";
import { useSpoilerReveal } from "@/chat/markdown/SpoilerReveal";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { Embed } from "@/core/wire/messages";
import { getMessagePermissions } from "@/stores/messages/getMessagePermissions";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { SpoilerOverlay } from "../SpoilerOverlay";
import { confirmSuppressEmbeds } from "./confirmSuppressEmbeds";
import { EmbedMediaView } from "./EmbedMediaView";
import { getSpoilerKeys, isRepeated, isRichEmbed } from "./embeds";
import styles from "./MessageEmbed.module.css";
import { RichEmbed } from "./RichEmbed";

interface MessageEmbedProps {
  embeds: readonly Embed[];
  index: number;
  message: MessageRecord;
  /** The text that contains the embed's link: the message's own, or the text that was forwarded. */
  content?: string;
  /** Whether the embed is shown outside its channel, or was forwarded. */
  isPreview?: boolean;
}

/** One embed of a message: the preview of a link, or a bot's card. */
export const MessageEmbed = observer(function MessageEmbed(props: MessageEmbedProps) {
  const { embeds, index, message, content = message.content, isPreview } = props;
  const embed = embeds[index]!;
  const keys = useMemo(() => getSpoilerKeys(content, embed), [content, embed]);
  const { hidden, reveal } = useSpoilerReveal(keys.length > 0, message.channelId, keys);
  const isRich = isRichEmbed(embed);
  if (isRepeated(embeds, index) || (!isRich && !UserSettingsStore.inlineEmbedMedia)) return null;
  const view = isRich ? (
    <RichEmbed embeds={embeds} index={index} message={message} isPreview={isPreview} />
  ) : (
    <EmbedMediaView embed={embed} index={index} message={message} isPreview={isPreview} />
  );
  const canSuppress =
    !isPreview &&
    !MobileLayoutStore.enabled &&
    AccessibilityStore.showSuppressEmbedsButton &&
    getMessagePermissions(message).canSuppressEmbeds;
  return (
    <div className={styles.embed}>
      {keys.length > 0 ? (
        <SpoilerOverlay hidden={hidden} onReveal={reveal}>
          {view}
        </SpoilerOverlay>
      ) : (
        view
      )}
      {canSuppress && (
        <button
          type="button"
          aria-label={t`Suppress Embeds`}
          className={styles.suppress}
          onClick={() => confirmSuppressEmbeds(message)}
        >
          <XIcon size={16} />
        </button>
      )}
    </div>
  );
});
