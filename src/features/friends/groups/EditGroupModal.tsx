import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { TextField } from "@/uikit/inputs/TextField";
import { FormModal } from "@/uikit/modals/FormModal";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { GroupIconField } from "./GroupIconField";
import { useEditGroup } from "./useEditGroup";

/** Changes a group's name and icon. */
export const EditGroupModal = observer(function EditGroupModal({ channelId }: { channelId: Id }) {
  const { channel, form } = useEditGroup(channelId, useCloseModal());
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
