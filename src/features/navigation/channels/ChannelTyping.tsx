import { observer } from "mobx-react-lite";
import { TypingAvatars } from "@/avatars/typing/TypingAvatars";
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
          <TypingAvatars users={props.users} guildId={props.channel.guildId} />
        </TypingMark>
      </span>
    </Tooltip>
  );
});
