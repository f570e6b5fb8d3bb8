import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { FavoritesStore } from "@/stores/favorites/FavoritesStore";
import { useForm } from "@/uikit/forms/useForm";
import { TextField } from "@/uikit/inputs/TextField";
import { FormModal } from "@/uikit/modals/FormModal";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { MAX_NAME_LENGTH, requireName } from "../../dialogs/nameRule";

export const CreateFavoriteCategoryModal = observer(function CreateFavoriteCategoryModal() {
  const close = useCloseModal();
  const form = useForm({
    initialValues: { name: "" },
    rules: { name: requireName },
    async onSubmit(_, { name }) {
      FavoritesStore.createCategory(name.trim());
      close();
    },
  });
  return (
    <FormModal
      title={t`Create Category`}
      formLabel={t`Create favorite category form`}
      form={form}
      submitText={t`Create Category`}
    >
      <TextField
        {...form.field("name")}
        autoFocus
        autoComplete="off"
        label={t`Category Name`}
        placeholder={t`New Category`}
        maxLength={MAX_NAME_LENGTH}
      />
    </FormModal>
  );
});
