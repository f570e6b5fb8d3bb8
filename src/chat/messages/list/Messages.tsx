import { observer } from "mobx-react-lite";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { MessageStore } from "@/stores/messages/MessageStore";
import { classes } from "@/uikit/styles/classes";
import { MessageAnnouncer } from "../actions/lazyMessageActions";
import { getMessageListStyle } from "./getMessageListStyle";
import { MessageHistory } from "./MessageHistory";
import styles from "./Messages.module.css";
import { MessagesBottomBar } from "./MessagesBottomBar";
import { ScrollFiller } from "./ScrollFiller";
import { UnreadMessagesBar } from "./UnreadMessagesBar";
import { useMountedChannels } from "./useMountedChannels";

/** The message list of a channel, with the bars above and below it. Fills its parent. */
export const Messages = observer(function Messages({ channel }: { channel: ChannelRecord }) {
  const visits = useMountedChannels(channel);
  const isReady = ({ id }: ChannelRecord) => MessageStore.getMessages(id).ready;
  return (
    <div className={styles.messages} style={getMessageListStyle()}>
      {isReady(channel) && <UnreadMessagesBar channelId={channel.id} />}
      {visits.map((visit) => (
        <div key={visit.key} className={classes(styles.visit, visit.isOver && styles.over)}>
          {isReady(visit.channel) ? (
            <MessageHistory channel={visit.channel} />
          ) : (
            <div className={styles.loading}>
              <ScrollFiller />
            </div>
          )}
        </div>
      ))}
      <MessagesBottomBar channelId={channel.id} />
      {MessageAnnouncer.isLoaded() && <MessageAnnouncer channel={channel} />}
    </div>
  );
});
