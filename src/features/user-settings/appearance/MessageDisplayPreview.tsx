import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { getMessageListStyle } from "@/chat/messages/list/getMessageListStyle";
import { isNewMessageGroup } from "@/chat/messages/list/isNewMessageGroup";
import { MessageRow } from "@/chat/messages/row/MessageRow";
import { createSampleMessages } from "../createSampleMessages";
import styles from "./MessageDisplayPreview.module.css";

/** Two groups of messages, as the settings make them look. */
export const MessageDisplayPreview = observer(function MessageDisplayPreview() {
  const sample = createSampleMessages([
    { content: t`This is how messages appear` },
    { content: t`With different display modes available`, minute: 1 },
    { content: t`Customize the spacing and size`, minute: 2 },
    { content: t`Waiting for you to...`, minute: 10 },
    { content: t`... turn dense mode on. Nice!`, minute: 11 },
  ]);
  if (!sample) return null;
  const { channel, messages } = sample;
  let head = messages[0];
  return (
    <div className={styles.preview} style={getMessageListStyle()} inert>
      {messages.map((message, index) => {
        const isNew = index === 0 || isNewMessageGroup(head, message);
        if (isNew) head = message;
        return (
          <MessageRow
            key={message.id}
            channel={channel}
            message={message}
            isGrouped={!isNew}
            gap={isNew && index > 0 ? "full" : "none"}
            isPreview
          />
        );
      })}
    </div>
  );
});
