import { plural, t } from "@lingui/core/macro";
import { useState } from "react";
import type { Id } from "@/core/wire/common";
import { transitionTo } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";
import { createDM, createGroupDM, MAX_GROUP_RECIPIENTS } from "@/stores/channels/privateChannelActions";
import { toastFailure } from "@/uikit/forms/toastFailure";
import { openConfirm } from "@/uikit/modals/dialogs";
import { useIsModalOpen } from "@/uikit/modals/ModalContext";
import { ModalStore } from "@/uikit/modals/ModalStore";
import { DuplicateGroups } from "./DuplicateGroups";
import { findDuplicateGroups } from "./findDuplicateGroups";

export interface CreateDMOptions {
  initialSelectedUserIds?: readonly Id[];
  /** The group that the new one is based on, which doesn't count as a duplicate. */
  duplicateExcludeChannelId?: Id;
}

/** The state of picking friends for a new conversation: one friend makes a DM, none or several a group. */
export function useCreateDM(options: CreateDMOptions = {}) {
  const [selected, setSelected] = useState(options.initialSelectedUserIds ?? []);
  const [isCreating, setIsCreating] = useState(false);
  const isOpen = useIsModalOpen();
  const count = Math.max(0, MAX_GROUP_RECIPIENTS - selected.length);

  function goTo(channelId: Id) {
    ModalStore.popAll();
    transitionTo(Routes.dmChannel(channelId));
  }

  async function create() {
    setIsCreating(true);
    try {
      const { id } = await (selected.length === 1 ? createDM(selected[0]!) : createGroupDM(selected));
      if (isOpen()) goTo(id);
    } catch (error) {
      toastFailure(error, t`The conversation could not be created.`);
    } finally {
      setIsCreating(false);
    }
  }

  function handleCreate() {
    const duplicates = findDuplicateGroups(selected, options.duplicateExcludeChannelId);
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

  return {
    /** Props of a `FriendSelector`. */
    selector: {
      selectedUserIds: selected,
      onChange: setSelected,
      maxSelections: MAX_GROUP_RECIPIENTS,
      stickyUserIds: options.initialSelectedUserIds,
    },
    countText:
      selected.length === 0
        ? plural(count, { one: "You can add up to # friend", other: "You can add up to # friends" })
        : plural(count, { one: "You can add # more friend", other: "You can add # more friends" }),
    buttonText: selected.length === 1 ? t`Create DM` : t`Create Group DM`,
    isCreating,
    handleCreate,
  };
}
