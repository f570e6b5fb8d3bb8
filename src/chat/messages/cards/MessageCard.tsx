import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { MouseEvent } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { NSFWGateStore } from "@/stores/channels/NSFWGateStore";
import { getMessagesChannel } from "@/stores/messages/getMessagesChannel";
import { jumpToMessage } from "@/stores/messages/history/jumpToMessage";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { Button } from "@/uikit/buttons/Button";
import { CloseButton } from "@/uikit/buttons/CloseButton";
import type { OpeningEvent } from "@/uikit/menus/openContextMenu";
import { useMenuTrigger } from "@/uikit/menus/useMenuTrigger";
import { classes } from "@/uikit/styles/classes";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import { openMessageMenu } from "../actions/openMessageMenu";
import { MessagePreview } from "../row/MessagePreview";
import { describeForScreenReader } from "../row/summarizeAsText";
import styles from "./cards.module.css";
import { MessageContextPrefix } from "./MessageContextPrefix";

interface MessageCardProps {
  message: MessageRecord;
  /** Whether the community and the channel are named above the card. */
  showContext?: boolean;
  /** Adds a button that removes the message from the list. */
  remove?: { label: string; run: (message: MessageRecord, event: MouseEvent) => void };
  /** Replaces the message's own menu. */
  openMenu?: (event: OpeningEvent, jump: () => void) => void;
  onJump?: () => void;
}

const CONTROLS = 'a, button, input, video, audio, [role="button"]';

/**
 * A message outside its channel, and a button to jump there. On phones a tap jumps, and a long press opens the menu.
 */
export const MessageCard = observer(function MessageCard({
  message,
  showContext,
  remove,
  openMenu,
  onJump,
}: MessageCardProps) {
  const channel = getMessagesChannel([message]);
  const isPhone = MobileLayoutStore.enabled;
  const { isPressed, ...trigger } = useMenuTrigger(
    (event) => (openMenu ? openMenu(event, jump) : openMessageMenu(event, { message, jump })),
    {
      // The menu could copy and forward what the age gate hides.
      disabled: !isPhone || NSFWGateStore.shouldShowGate(message.channelId),
    },
  );
  if (!channel) return null;

  function jump() {
    onJump?.();
    jumpToMessage(message.channelId, message.id);
  }

  return (
    <div>
      {showContext && <MessageContextPrefix channel={channel} showGuildMeta onClick={jump} />}
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the Jump button does the same */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: see above */}
      <div
        {...trigger}
        data-message-card
        className={classes(styles.card, isPressed && styles.pressed)}
        onClick={(event) => isPhone && !(event.target as Element).closest(CONTROLS) && jump()}
      >
        <MessagePreview message={message} channel={channel} jump={jump} />
        <div className={styles.actions}>
          <Button
            superCompact
            fitContent
            variant="secondary"
            aria-description={
              NSFWGateStore.shouldShowGate(message.channelId) ? undefined : describeForScreenReader(message)
            }
            onClick={jump}
          >{t`Jump`}</Button>
          {remove && (
            <Tooltip text={remove.label}>
              <CloseButton aria-label={remove.label} onClick={(event) => remove.run(message, event)} />
            </Tooltip>
          )}
        </div>
      </div>
    </div>
  );
});
