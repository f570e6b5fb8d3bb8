import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { Fragment, type ReactNode } from "react";
import { UserName } from "@/avatars/UserName";
import { MessageType } from "@/core/api/constants";
import { describeElapsed } from "@/core/util/describeDuration";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { jumpToMessage } from "@/stores/messages/history/jumpToMessage";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { describeSystemMessage, isMissedCall } from "@/stores/messages/systemMessages";
import type { UserRecord } from "@/stores/users/UserRecord";
import { UserStore } from "@/stores/users/UserStore";
import { ComponentDispatch } from "@/uikit/util/ComponentDispatch";
import { acceptCall } from "@/voice/calls/CallActionCreators";
import { CallStore } from "@/voice/calls/CallStore";
import { getChannelCallState } from "@/voice/calls/getChannelCallState";
import styles from "./SystemMessage.module.css";

interface PersonProps {
  channel: ChannelRecord;
  user: UserRecord;
}

function Person({ channel, user }: PersonProps) {
  return <UserName user={user} guildId={channel.guildId} channelId={channel.id} className={styles.name} />;
}

// Placeholders for names. The translated sentence is split at them, and components are put in their place.
const AUTHOR = "\ue000";
const TARGET = "\ue001";
const NEW_NAME = "\ue002";

interface SystemMessageTextProps {
  channel: ChannelRecord;
  message: MessageRecord;
}

/** The sentence of a system message, with its users and buttons. */
export const SystemMessageText = observer(function SystemMessageText({ channel, message }: SystemMessageTextProps) {
  const author = <Person channel={channel} user={message.author} />;
  if (message.type === MessageType.CHANNEL_PINNED_MESSAGE) return <PinText message={message} author={author} />;
  if (message.call?.endedTimestamp) return <EndedCallText message={message} author={author} />;
  if (
    message.type === MessageType.CALL &&
    CallStore.isCallActive(channel.id, message.id) &&
    getChannelCallState(channel.id) === "join"
  ) {
    return (
      <>
        <Trans>{author} started a call.</Trans>
        <span aria-hidden>{"\u00a0—\u00a0"}</span>
        <button type="button" className={styles.link} onClick={() => void acceptCall(channel.id)}>
          <Trans>Join the call</Trans>
        </button>
      </>
    );
  }

  const target = UserStore.getUser(message.mentions[0]?.id);
  const text = describeSystemMessage(message, { author: AUTHOR, target: target ? TARGET : "", newName: NEW_NAME });
  if (text === null) return <Trans>Please update Nembra to view this message.</Trans>;
  return text.split(/([\ue000\ue001\ue002])/).map((piece, index) => {
    // biome-ignore lint/suspicious/noArrayIndexKey: the pieces of a sentence stay in their places
    if (piece === AUTHOR) return <Fragment key={index}>{author}</Fragment>;
    // biome-ignore lint/suspicious/noArrayIndexKey: the pieces of a sentence stay in their places
    if (piece === TARGET && target) return <Person key={index} channel={channel} user={target} />;
    if (piece === NEW_NAME)
      return (
        <bdi key={piece} className={styles.name}>
          {message.content}
        </bdi>
      );
    return piece;
  });
});

function PinText({ message, author }: { message: MessageRecord; author: ReactNode }) {
  const { channel_id: channelId, message_id: messageId } = message.messageReference ?? {};
  return (
    <Trans>
      {author} pinned{" "}
      <button
        type="button"
        className={styles.link}
        onClick={() => channelId && messageId && jumpToMessage(channelId, messageId)}
      >
        a message
      </button>{" "}
      to this channel. See{" "}
      <button type="button" className={styles.link} onClick={() => ComponentDispatch.dispatch("CHANNEL_PINS_OPEN")}>
        all pinned messages
      </button>
      .
    </Trans>
  );
}

function EndedCallText({ message, author }: { message: MessageRecord; author: ReactNode }) {
  const { endedTimestamp } = message.call ?? {};
  const durationText = describeElapsed(Math.max(0, (endedTimestamp ?? 0) - message.timestamp) / 1000);
  return !isMissedCall(message) ? (
    <Trans>
      {author} started a call that lasted {durationText}.
    </Trans>
  ) : (
    <Trans>
      You missed a call from {author} that lasted {durationText}.
    </Trans>
  );
}
