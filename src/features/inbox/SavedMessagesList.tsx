import { t } from "@lingui/core/macro";
import { WarningCircleIcon } from "@phosphor-icons/react/dist/csr/WarningCircle";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { SavedMessagesStore } from "@/stores/messages/collections/SavedMessagesStore";
import { fetchSavedMessages, removeSavedMessage } from "@/stores/messages/collections/savedMessageActions";
import { Button } from "@/uikit/buttons/Button";
import { toastFailure } from "@/uikit/forms/toastFailure";
import { classes } from "@/uikit/styles/classes";
import styles from "./inbox.module.css";
import { MessageCardList } from "./MessageCardList";

const remove = (messageId: Id) =>
  void removeSavedMessage(messageId).catch((error) => toastFailure(error, t`The bookmark was not removed.`));

export const SavedMessagesList = observer(function SavedMessagesList({ onJump }: { onJump?: () => void }) {
  return (
    <MessageCardList
      messages={SavedMessagesStore.savedMessages.filter(({ channelId }) => ChannelStore.getChannel(channelId))}
      isFetched={SavedMessagesStore.fetched}
      fetch={fetchSavedMessages}
      empty={{ title: t`No Bookmarks`, description: t`Bookmark messages to save them for later.` }}
      endDescription={t`There's nothing more to see here.`}
      removeLabel={t`Remove Bookmark`}
      remove={remove}
      onJump={onJump}
    >
      {SavedMessagesStore.getMissingEntries().map(({ message_id }) => (
        <div key={message_id} className={classes(styles.card, styles.lost)}>
          <WarningCircleIcon size={20} weight="fill" aria-hidden="true" />
          <span>{t`You lost access to this saved message. Remove?`}</span>
          <Button compact fitContent variant="secondary" onClick={() => remove(message_id)}>{t`Remove`}</Button>
        </div>
      ))}
    </MessageCardList>
  );
});
