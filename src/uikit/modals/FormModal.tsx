import type { FormModalProps } from "./FormModalBody";
import { FormModalBody } from "./FormModalBody";
import { ModalRoot } from "./ModalRoot";

/** A small dialog around a form: its fields, Cancel, and the button that submits it. */
export function FormModal(props: FormModalProps) {
  return (
    <ModalRoot size="small" centered>
      <FormModalBody {...props} />
    </ModalRoot>
  );
}
