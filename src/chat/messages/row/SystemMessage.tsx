import type { Icon } from "@phosphor-icons/react";
import { ArrowRightIcon } from "@phosphor-icons/react/dist/csr/ArrowRight";
import { ImageIcon } from "@phosphor-icons/react/dist/csr/Image";
import { PencilSimpleIcon } from "@phosphor-icons/react/dist/csr/PencilSimple";
import { PhoneIcon } from "@phosphor-icons/react/dist/csr/Phone";
import { PushPinIcon } from "@phosphor-icons/react/dist/csr/PushPin";
import { UserMinusIcon } from "@phosphor-icons/react/dist/csr/UserMinus";
import { UserPlusIcon } from "@phosphor-icons/react/dist/csr/UserPlus";
import { observer } from "mobx-react-lite";
import { MessageType } from "@/core/api/constants";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { formatRelativeDayTime, formatTime } from "@/core/util/DateUtils";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { classes } from "@/uikit/styles/classes";
import { MessageReactionsBar } from "../reactions/MessageReactionsBar";
import styles from "./SystemMessage.module.css";
import { SystemMessageText } from "./SystemMessageText";
import { TimestampWithTooltip } from "./TimestampWithTooltip";
import { UnknownMessage } from "./UnknownMessage";

const ICONS: { readonly [Type in MessageType]?: { icon: Icon; weight: "bold" | "fill"; tone?: string } } = {
  [MessageType.RECIPIENT_ADD]: { icon: UserPlusIcon, weight: "bold", tone: styles.good },
  [MessageType.RECIPIENT_REMOVE]: { icon: UserMinusIcon, weight: "bold", tone: styles.bad },
  [MessageType.CALL]: { icon: PhoneIcon, weight: "fill", tone: styles.good },
  [MessageType.CHANNEL_NAME_CHANGE]: { icon: PencilSimpleIcon, weight: "bold" },
  [MessageType.CHANNEL_ICON_CHANGE]: { icon: ImageIcon, weight: "bold" },
  [MessageType.CHANNEL_PINNED_MESSAGE]: { icon: PushPinIcon, weight: "fill" },
  [MessageType.USER_JOIN]: { icon: ArrowRightIcon, weight: "bold", tone: styles.good },
};

interface SystemMessageProps {
  channel: ChannelRecord;
  message: MessageRecord;
  isCompact: boolean;
}

/** What the platform itself tells of: somebody joined, a message was pinned, a group changed. */
export const SystemMessage = observer(function SystemMessage({ channel, message, isCompact }: SystemMessageProps) {
  const look = ICONS[message.type];
  if (!look) return <UnknownMessage channel={channel} message={message} isCompact={isCompact} />;
  const { icon: EventIcon, weight, tone } = look;
  const { timestamp, reactions } = message;
  return (
    <>
      <EventIcon size={18} weight={weight} aria-hidden className={classes(styles.icon, tone)} />
      <div className={styles.text}>
        <SystemMessageText channel={channel} message={message} />{" "}
        <TimestampWithTooltip time={timestamp} className={styles.time}>
          {isCompact ? formatTime(timestamp) : formatRelativeDayTime(timestamp)}
        </TimestampWithTooltip>
      </div>
      {reactions.length > 0 && UserSettingsStore.renderReactions && (
        <MessageReactionsBar message={message} isPreview={false} />
      )}
    </>
  );
});
