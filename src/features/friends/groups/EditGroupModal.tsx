import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useEffect } from "react";
import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { updateChannel } from "@/stores/channels/channelActions";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { Button } from "@/uikit/buttons/Button";
import { useForm } from "@/uikit/forms/useForm";
import { TextField } from "@/uikit/inputs/TextField";
import { ModalContent } from "@/uikit/modals/ModalContent";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ModalFooter } from "@/uikit/modals/ModalFooter";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import styles from "./groups.module.css";

const MAX_NAME_LENGTH = 100;

/** Renames a group and changes its picture. */
export const EditGroupModal = observer(function EditGroupModal({ channelId }: { channelId: Id }) {
  const close = useCloseModal();
  const channel = ChannelStore.getChannel(channelId);
  const form = useForm({
    initialValues: { name: channel?.name ?? "" },
    firstField: "name",
    async onSubmit({ name }) {
      // Every name that is sent is announced in the group, even an unchanged one.
      await updateChannel(channelId, { name: name.trim() === (channel?.name ?? "") ? undefined : name });
      ToastStore.success(t`Group updated`);
      close();
    },
  });
  useEffect(() => {
    if (!channel) close();
  });
  if (!channel) return null;

  return (
    <ModalRoot size="small" centered>
      <ModalHeader title={t`Edit Group`} />
      <form className={styles.form} aria-label={t`Edit group form`} onSubmit={form.handleSubmit}>
        <ModalContent className={styles.fields}>
          <TextField
            {...form.field("name")}
            autoFocus
            autoComplete="off"
            label={t`Group Name`}
            placeholder={getChannelDisplayName(channel) || t`My Group`}
            maxLength={MAX_NAME_LENGTH}
          />
        </ModalContent>
        <ModalFooter>
          <Button small type="submit" submitting={form.isSubmitting}>{t`Save`}</Button>
        </ModalFooter>
      </form>
    </ModalRoot>
  );
});
