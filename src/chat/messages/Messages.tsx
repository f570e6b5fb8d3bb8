import { observer } from "mobx-react-lite";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { MessageStore } from "@/stores/messages/MessageStore";
import { getMessageListStyle } from "./getMessageListStyle";
import { MessageHistory } from "./MessageHistory";
import styles from "./Messages.module.css";
import { MessagesBottomBar } from "./MessagesBottomBar";
import { ScrollFiller } from "./ScrollFiller";
import { UnreadMessagesBar } from "./UnreadMessagesBar";

/** The history of one channel. It fills the room it is given. */
export const Messages = observer(function Messages({ channel }: { channel: ChannelRecord }) {
  const { ready } = MessageStore.getMessages(channel.id);
  return (
    <div className={styles.messages} style={getMessageListStyle()}>
      {ready && <UnreadMessagesBar channelId={channel.id} />}
      {ready ? (
        <MessageHistory key={channel.id} channel={channel} />
      ) : (
        <div className={styles.loading}>
          <ScrollFiller />
        </div>
      )}
      <MessagesBottomBar channelId={channel.id} />
    </div>
  );
});
