import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useEffect } from "react";
import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { updateChannel } from "@/stores/channels/channelActions";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { useForm } from "@/uikit/forms/useForm";
import { TextField } from "@/uikit/inputs/TextField";
import { FormModal } from "@/uikit/modals/FormModal";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { GroupIconField } from "./GroupIconField";

const MAX_NAME_LENGTH = 100;

/** Renames a group and changes its picture. */
export const EditGroupModal = observer(function EditGroupModal({ channelId }: { channelId: Id }) {
  const close = useCloseModal();
  const channel = ChannelStore.getChannel(channelId);
  const form = useForm({
    initialValues: { name: channel?.name ?? "", icon: undefined as string | null | undefined },
    rules: { name: (name) => name.length > MAX_NAME_LENGTH && t`Group name must not exceed 100 characters` },
    firstField: "name",
    async onSubmit({ name, icon }) {
      // Every name that is sent is announced in the group, even an unchanged one.
      await updateChannel(channelId, { icon, name: name.trim() === (channel?.name ?? "") ? undefined : name });
      ToastStore.success(t`Group updated`);
      close();
    },
  });
  useEffect(() => {
    if (!channel) close();
  });
  if (!channel) return null;

  return (
    <FormModal title={t`Edit Group`} formLabel={t`Edit group form`} form={form} submitText={t`Save`}>
      <GroupIconField channel={channel} {...form.control("icon")} error={form.getError("icon")} />
      <TextField
        {...form.field("name")}
        autoFocus
        autoComplete="off"
        label={t`Group Name`}
        placeholder={getChannelDisplayName(channel) || t`My Group`}
      />
    </FormModal>
  );
});
