import { observer } from "mobx-react-lite";
import { Avatar } from "@/avatars/Avatar";
import { TypingMark } from "@/avatars/typing/TypingMark";
import { TypingText } from "@/avatars/typing/TypingText";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import type { UserRecord } from "@/stores/users/UserRecord";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./ChannelItem.module.css";

export const ChannelTyping = observer(function ChannelTyping(props: {
  users: readonly UserRecord[];
  channel: ChannelRecord;
}) {
  return (
    <Tooltip text={() => <TypingText {...props} />}>
      <span className={styles.typing}>
        <TypingMark>
          {props.users.map((user) => (
            <Avatar key={user.id} user={user} guildId={props.channel.guildId} size={16} />
          ))}
        </TypingMark>
      </span>
    </Tooltip>
  );
});
