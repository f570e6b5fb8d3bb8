import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { useForm } from "@/uikit/forms/useForm";
import { TextField } from "@/uikit/inputs/TextField";
import { FormModal } from "@/uikit/modals/FormModal";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { type Credentials, createApplication } from "./applicationActions";

interface CreateApplicationModalProps {
  onCreated: (application: { id: Id; credentials: Credentials }) => void;
}

export const CreateApplicationModal = observer(function CreateApplicationModal({
  onCreated,
}: CreateApplicationModalProps) {
  const close = useCloseModal();
  const form = useForm({
    initialValues: { name: "" },
    rules: { name: (name) => !name.trim() && t`Application name is required` },
    async onSubmit(_, { name }) {
      onCreated(await createApplication(name.trim()));
      close();
    },
  });

  return (
    <FormModal title={t`Create Application`} form={form} submitText={t`Create`}>
      <TextField
        {...form.field("name")}
        label={t`Application Name`}
        placeholder={t`My Application`}
        maxLength={100}
        required
        autoFocus
        readOnly={form.isSubmitting}
      />
    </FormModal>
  );
});
