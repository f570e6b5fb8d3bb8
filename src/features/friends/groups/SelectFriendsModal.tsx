import { plural, t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import type { Id } from "@/core/wire/common";
import { openConfirm } from "@/open/dialogs";
import { transitionTo } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";
import { createDM, createGroupDM, MAX_GROUP_RECIPIENTS } from "@/stores/channels/privateChannelActions";
import { Button } from "@/uikit/buttons/Button";
import { toastFailure } from "@/uikit/forms/toastFailure";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ModalFooter } from "@/uikit/modals/ModalFooter";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import { ModalStore } from "@/uikit/modals/ModalStore";
import { DuplicateGroups } from "./DuplicateGroups";
import { FriendSelector } from "./FriendSelector";
import { findDuplicateGroups } from "./findDuplicateGroups";
import styles from "./groups.module.css";

interface SelectFriendsModalProps {
  initialSelectedUserIds?: readonly Id[];
  /** The group that the new one is made from. */
  duplicateExcludeChannelId?: Id;
}

/** Starts a DM with one friend, or a group with none or several. */
export const SelectFriendsModal = observer(function SelectFriendsModal(props: SelectFriendsModalProps) {
  const close = useCloseModal();
  const [selected, setSelected] = useState(props.initialSelectedUserIds ?? []);
  const [isCreating, setIsCreating] = useState(false);
  const count = Math.max(0, MAX_GROUP_RECIPIENTS - selected.length);

  function goTo(channelId: Id) {
    ModalStore.popAll();
    transitionTo(Routes.dmChannel(channelId));
  }

  async function create() {
    setIsCreating(true);
    try {
      goTo((await (selected.length === 1 ? createDM(selected[0]!) : createGroupDM(selected))).id);
    } catch (error) {
      toastFailure(error, t`The conversation could not be created.`);
    } finally {
      setIsCreating(false);
    }
  }

  function handleCreate() {
    const duplicates = findDuplicateGroups(selected, props.duplicateExcludeChannelId);
    if (duplicates.length === 0) return create();
    return openConfirm({
      title: t`Confirm New Group`,
      description: t`You already have a group with these users. Do you really want to create a new one? That's fine too!`,
      preview: <DuplicateGroups channels={duplicates} onSelect={goTo} />,
      primaryText: t`Create new group`,
      primaryVariant: "primary",
      onPrimary: create,
    });
  }

  return (
    <ModalRoot size="small">
      <ModalHeader title={t`Select Friends`}>
        <p className={styles.count}>
          {selected.length === 0
            ? t`You can add up to ${count} friends`
            : plural(count, { one: "You can add # more friend", other: "You can add # more friends" })}
        </p>
      </ModalHeader>
      <FriendSelector
        selectedUserIds={selected}
        onChange={setSelected}
        maxSelections={MAX_GROUP_RECIPIENTS}
        stickyUserIds={props.initialSelectedUserIds}
      />
      <ModalFooter>
        <Button small variant="secondary" onClick={close}>{t`Cancel`}</Button>
        <Button small submitting={isCreating} onClick={() => void handleCreate()}>
          {selected.length === 1 ? t`Create DM` : t`Create Group DM`}
        </Button>
      </ModalFooter>
    </ModalRoot>
  );
});
