import { ArrowRightIcon } from "@phosphor-icons/react/dist/csr/ArrowRight";
import { ImageIcon } from "@phosphor-icons/react/dist/csr/Image";
import { PencilSimpleIcon } from "@phosphor-icons/react/dist/csr/PencilSimple";
import { PhoneIcon } from "@phosphor-icons/react/dist/csr/Phone";
import { PushPinIcon } from "@phosphor-icons/react/dist/csr/PushPin";
import { UserMinusIcon } from "@phosphor-icons/react/dist/csr/UserMinus";
import { UserPlusIcon } from "@phosphor-icons/react/dist/csr/UserPlus";
import { observer } from "mobx-react-lite";
import type { ReactElement } from "react";
import { MessageType } from "@/core/api/constants";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { formatRelativeDayTime, formatTime } from "@/core/util/DateUtils";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { isMissedCall } from "@/stores/messages/systemMessages";
import { classes } from "@/uikit/styles/classes";
import { MessageReactionsBar } from "../reactions/MessageReactionsBar";
import header from "./MessageHeader.module.css";
import styles from "./SystemMessage.module.css";
import { SystemMessageText } from "./SystemMessageText";
import { TimestampWithTooltip } from "./TimestampWithTooltip";
import { UnknownMessage } from "./UnknownMessage";

const ICONS: { readonly [Type in MessageType]?: ReactElement } = {
  [MessageType.RECIPIENT_ADD]: <UserPlusIcon size={18} weight="bold" className={styles.good} />,
  [MessageType.RECIPIENT_REMOVE]: <UserMinusIcon size={18} weight="bold" className={styles.bad} />,
  [MessageType.CALL]: <PhoneIcon size={18} weight="fill" />,
  [MessageType.CHANNEL_NAME_CHANGE]: <PencilSimpleIcon size={18} weight="bold" />,
  [MessageType.CHANNEL_ICON_CHANGE]: <ImageIcon size={18} weight="bold" />,
  [MessageType.CHANNEL_PINNED_MESSAGE]: <PushPinIcon size={18} weight="fill" />,
  [MessageType.USER_JOIN]: <ArrowRightIcon size={18} weight="bold" className={styles.good} />,
};

function getCallTone(message: MessageRecord) {
  if (message.type !== MessageType.CALL) return undefined;
  return message.call?.endedTimestamp ? isMissedCall(message) && styles.bad : styles.good;
}

interface SystemMessageProps {
  channel: ChannelRecord;
  message: MessageRecord;
  isCompact: boolean;
  isPreview: boolean;
}

/** A message from the platform itself: a user joined, a message was pinned, a group changed. */
export const SystemMessage = observer(function SystemMessage(props: SystemMessageProps) {
  const { channel, message, isCompact, isPreview } = props;
  const icon = ICONS[message.type];
  if (!icon) return <UnknownMessage channel={channel} message={message} isCompact={isCompact} />;
  const { timestamp, reactions } = message;
  return (
    <>
      {isCompact && (
        <TimestampWithTooltip time={timestamp} className={classes(header.compactTime, styles.compactTime)}>
          {formatTime(timestamp)}
        </TimestampWithTooltip>
      )}
      <div className={styles.text}>
        <span aria-hidden className={classes(isCompact ? styles.compactIcon : styles.icon, getCallTone(message))}>
          {icon}
        </span>
        <SystemMessageText channel={channel} message={message} />
        <span className={styles.gap}> </span>
        {!isCompact && (
          <TimestampWithTooltip time={timestamp} className={styles.time}>
            {formatRelativeDayTime(timestamp)}
          </TimestampWithTooltip>
        )}
      </div>
      {reactions.length > 0 && UserSettingsStore.renderReactions && (
        <MessageReactionsBar message={message} isPreview={isPreview} />
      )}
    </>
  );
});
