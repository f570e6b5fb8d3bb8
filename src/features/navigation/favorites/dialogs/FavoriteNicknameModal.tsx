import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useForm } from "@/uikit/forms/useForm";
import { TextField } from "@/uikit/inputs/TextField";
import { FormModal } from "@/uikit/modals/FormModal";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { MAX_NAME_LENGTH } from "../../dialogs/nameRule";

interface FavoriteNicknameModalProps {
  currentName: string;
  onSave: (name: string) => void;
}

/** Renames a favorite or a category of favorites. */
export const FavoriteNicknameModal = observer(function FavoriteNicknameModal(props: FavoriteNicknameModalProps) {
  const close = useCloseModal();
  const form = useForm({
    initialValues: { name: props.currentName },
    async onSubmit(_, { name }) {
      props.onSave(name.trim());
      close();
    },
  });
  return (
    <FormModal title={t`Change Nickname`} formLabel={t`Rename channel form`} form={form} submitText={t`Save`}>
      <TextField
        {...form.field("name")}
        autoFocus
        autoComplete="off"
        label={t`Nickname`}
        placeholder={t`Channel nickname`}
        maxLength={MAX_NAME_LENGTH}
      />
    </FormModal>
  );
});
