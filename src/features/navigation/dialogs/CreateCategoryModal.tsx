import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { ChannelType } from "@/core/api/constants";
import type { Id } from "@/core/wire/common";
import { createChannel } from "@/stores/channels/channelActions";
import { useForm } from "@/uikit/forms/useForm";
import { TextField } from "@/uikit/inputs/TextField";
import { FormModal } from "@/uikit/modals/FormModal";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { MAX_NAME_LENGTH, requireName } from "./nameRule";

export const CreateCategoryModal = observer(function CreateCategoryModal({ guildId }: { guildId: Id }) {
  const close = useCloseModal();
  const form = useForm({
    initialValues: { name: "" },
    rules: { name: requireName },
    async onSubmit(_, { name }) {
      const unused = { url: null, parent_id: null, bitrate: null, user_limit: null };
      await createChannel(guildId, { ...unused, name, type: ChannelType.GUILD_CATEGORY });
      close();
    },
  });
  return (
    <FormModal title={t`Create Category`} form={form} submitText={t`Create Category`}>
      <TextField
        {...form.field("name")}
        autoFocus
        autoComplete="off"
        label={t`Name`}
        placeholder={t`New Category`}
        maxLength={MAX_NAME_LENGTH}
      />
    </FormModal>
  );
});
