import { observer } from "mobx-react-lite";
import type { ComponentProps, ReactNode } from "react";
import { useForm } from "@/uikit/forms/useForm";
import { FormModal } from "@/uikit/modals/FormModal";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ModalStore } from "@/uikit/modals/ModalStore";

interface ActionModalProps extends Omit<ComponentProps<typeof FormModal>, "form" | "children"> {
  details?: ReactNode;
  onSubmit: () => Promise<unknown>;
}

const ActionModal = observer(function ActionModal({ onSubmit, details, ...props }: ActionModalProps) {
  const close = useCloseModal();
  const form = useForm({
    initialValues: {},
    async onSubmit() {
      await onSubmit();
      close();
    },
  });
  return (
    <FormModal {...props} form={form}>
      {details}
    </FormModal>
  );
});

/** Asks before a security change. When the change fails, the dialog stays open with the server's message. */
export function confirmAction(props: ActionModalProps): void {
  ModalStore.push(<ActionModal {...props} />, { key: "security-action" });
}
