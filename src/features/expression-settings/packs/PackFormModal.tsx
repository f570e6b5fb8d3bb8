import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { Pack } from "@/core/wire/expressions";
import { createPack, updatePack } from "@/stores/expressions/management/packActions";
import { useForm } from "@/uikit/forms/useForm";
import { Textarea } from "@/uikit/inputs/Textarea";
import { TextField } from "@/uikit/inputs/TextField";
import { FormModal } from "@/uikit/modals/FormModal";
import { useCloseModal } from "@/uikit/modals/ModalContext";

function checkName(text: string) {
  const { length } = text.trim();
  if (length === 0) return t`Pack name is required`;
  if (length < 2) return t`Pack name must be at least 2 characters`;
  return length > 64 && t`Pack name must be at most 64 characters`;
}

interface PackFormModalProps {
  type: Pack["type"];
  /** The pack to edit. If undefined, a new pack is created. */
  pack?: Pack;
  onSuccess: () => Promise<void>;
}

export const PackFormModal = observer(function PackFormModal({ type, pack, onSuccess }: PackFormModalProps) {
  const close = useCloseModal();
  const form = useForm({
    initialValues: { name: pack?.name ?? "", description: pack?.description ?? "" },
    rules: { name: checkName, description: (text) => text.length > 256 && t`Maximum 256 characters` },
    async onSubmit(changes, { name, description }) {
      const details = { name: name.trim(), description: description.trim() || null };
      if (!pack) await createPack(type, details);
      else
        await updatePack(pack.id, {
          ...("name" in changes && { name: details.name }),
          ...("description" in changes && { description: details.description }),
        });
      await onSuccess();
      close();
    },
  });
  const [createTitle, editTitle, hint] =
    type === "emoji"
      ? [
          t`Create Emoji Pack`,
          t`Edit Emoji Pack`,
          t`Start curating a custom emoji pack that you can share and install.`,
        ]
      : [
          t`Create Sticker Pack`,
          t`Edit Sticker Pack`,
          t`Bundle your favorite stickers into a pack you can distribute.`,
        ];

  return (
    <FormModal
      title={pack ? editTitle : createTitle}
      description={!pack && hint}
      form={form}
      submitText={pack ? t`Save` : t`Create`}
    >
      <TextField {...form.field("name")} label={t`Pack name`} placeholder={t`My super pack`} required autoFocus />
      <Textarea
        {...form.field("description")}
        label={t`Description`}
        placeholder={t`Describe what expressions are inside this pack.`}
        minRows={3}
      />
    </FormModal>
  );
});
