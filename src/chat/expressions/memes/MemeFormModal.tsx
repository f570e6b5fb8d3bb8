import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { findChanges, useForm } from "@/uikit/forms/useForm";
import { TagsField } from "@/uikit/inputs/TagsField";
import { Textarea } from "@/uikit/inputs/Textarea";
import { selectText, TextField } from "@/uikit/inputs/TextField";
import { FormModal } from "@/uikit/modals/FormModal";
import { useCloseModal } from "@/uikit/modals/ModalContext";

const MAX_NAME = 100;
const MAX_ALT_TEXT = 500;

interface MemeFormValues {
  name: string;
  alt_text: string;
  tags: string[];
}

interface MemeFormModalProps {
  title: string;
  formLabel?: string;
  initialValues: MemeFormValues;
  /** Receives the changed values and all values, with trimmed texts. The dialog closes once this has succeeded. */
  onSave: (changes: Partial<MemeFormValues>, values: MemeFormValues) => Promise<void>;
}

/** The form for the name, alt text and tags of saved media. */
export const MemeFormModal = observer(function MemeFormModal({ initialValues, onSave, ...texts }: MemeFormModalProps) {
  const close = useCloseModal();
  const form = useForm({
    initialValues,
    rules: {
      name(name) {
        if (!name.trim()) return t`Name is required`;
        return name.length > MAX_NAME ? t`Name must be 100 characters or less` : undefined;
      },
      alt_text: (text) => (text.length > MAX_ALT_TEXT ? t`Alt text must be 500 characters or less` : undefined),
    },
    async onSubmit(_, { name, alt_text, tags }) {
      const values = { name: name.trim(), alt_text: alt_text.trim(), tags };
      await onSave(findChanges(form.initial, values), values);
      close();
    },
  });
  return (
    <FormModal {...texts} form={form} submitText={t`Save`} canSubmit={form.values.name.trim() !== ""}>
      <TextField
        {...form.field("name")}
        label={t`Name`}
        placeholder={t`My awesome media`}
        maxLength={MAX_NAME}
        required
        autoFocus
        ref={selectText}
      />
      <Textarea
        {...form.field("alt_text")}
        label={t`Alt Text`}
        placeholder={t`Describe the media`}
        maxLength={MAX_ALT_TEXT}
        minRows={3}
        maxRows={6}
      />
      <TagsField {...form.control("tags")} error={form.getError("tags")} />
    </FormModal>
  );
});
