import { plural, t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { addRecipient, MAX_GROUP_RECIPIENTS } from "@/stores/channels/privateChannelActions";
import { Button } from "@/uikit/buttons/Button";
import { toastFailure } from "@/uikit/forms/toastFailure";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import { FriendSelector } from "./FriendSelector";
import { GroupInviteLink } from "./GroupInviteLink";
import styles from "./groups.module.css";

export const AddFriendsToGroupModal = observer(function AddFriendsToGroupModal({ channelId }: { channelId: Id }) {
  const close = useCloseModal();
  const channel = ChannelStore.getChannel(channelId);
  const [chosen, setChosen] = useState<readonly Id[]>([]);
  const [isAdding, setIsAdding] = useState(false);
  useEffect(() => {
    if (!channel) close();
  });
  if (!channel) return null;

  const selected = chosen.filter((id) => !channel.recipientIds.includes(id));
  const free = Math.max(0, MAX_GROUP_RECIPIENTS - channel.recipientIds.length);

  async function handleAdd() {
    setIsAdding(true);
    const failed: Id[] = [];
    await Promise.all(
      selected.map((id) =>
        addRecipient(channelId, id).catch((error) => {
          failed.push(id);
          toastFailure(error, t`Failed to add friend to group`);
        }),
      ),
    );
    setChosen(failed);
    setIsAdding(false);
  }

  return (
    <ModalRoot size="small">
      <ModalHeader title={t`Select Friends`}>
        <p className={styles.count}>
          {plural(free, { one: "You can add # more friend", other: "You can add # more friends" })}
          <br />
          {t`New members can read all earlier messages.`}
        </p>
      </ModalHeader>
      <FriendSelector
        selectedUserIds={selected}
        onChange={setChosen}
        maxSelections={free}
        excludeUserIds={channel.recipientIds}
      />
      <div className={styles.below}>
        <Button
          small
          fitContainer
          disabled={selected.length === 0}
          submitting={isAdding}
          onClick={handleAdd}
        >{t`Add`}</Button>
        <GroupInviteLink channelId={channelId} />
      </div>
    </ModalRoot>
  );
});
