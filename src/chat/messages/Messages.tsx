import { observer } from "mobx-react-lite";
import type { CSSProperties } from "react";
import { AccessibilityStore } from "@/core/AccessibilityStore";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { MessageStore } from "@/stores/messages/MessageStore";
import { MessageHistory } from "./MessageHistory";
import styles from "./Messages.module.css";
import { MessagesBottomBar } from "./MessagesBottomBar";
import { ScrollFiller } from "./ScrollFiller";
import { UnreadMessagesBar } from "./UnreadMessagesBar";

/** The history of one channel. It fills the room it is given. */
export const Messages = observer(function Messages({ channel }: { channel: ChannelRecord }) {
  const { ready } = MessageStore.getMessages(channel.id);
  const variables = {
    "--message-gutter": `${AccessibilityStore.messageGutterValue}px`,
    "--message-group-spacing": AccessibilityStore.showMessageDividers
      ? 0
      : `${AccessibilityStore.messageGroupSpacingValue}px`,
  } as CSSProperties;
  return (
    <div className={styles.messages} style={variables}>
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
