import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useForm } from "@/uikit/forms/useForm";
import { TextField } from "@/uikit/inputs/TextField";
import { FormModal } from "@/uikit/modals/FormModal";
import { useCloseModal } from "@/uikit/modals/ModalContext";

interface PasskeyNameModalProps {
  initialName?: string;
  onSubmit: (name: string) => Promise<void>;
}

export const PasskeyNameModal = observer(function PasskeyNameModal({
  initialName = "",
  onSubmit,
}: PasskeyNameModalProps) {
  const close = useCloseModal();
  const form = useForm({
    initialValues: { name: initialName },
    onSubmit: (_, { name }) => onSubmit(name.trim()).then(close),
  });
  return (
    <FormModal
      title={t`Name Passkey`}
      formLabel={t`Name passkey form`}
      form={form}
      submitText={t`Save`}
      canSubmit={form.values.name.trim() !== ""}
    >
      <TextField
        {...form.field("name")}
        label={t`Passkey Name`}
        placeholder={t`e.g., YubiKey, iPhone, Work Computer`}
        maxLength={64}
        autoFocus
        required
      />
    </FormModal>
  );
});
