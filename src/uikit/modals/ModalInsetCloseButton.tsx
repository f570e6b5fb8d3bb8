import type { ComponentProps } from "react";
import { CloseButton } from "../buttons/CloseButton";
import { useCloseModal } from "./ModalContext";
import styles from "./ModalParts.module.css";

/** The close button in the corner of a modal that has no header. */
export function ModalInsetCloseButton(props: ComponentProps<"button">) {
  const closeModal = useCloseModal();
  return (
    // Placed by a wrapper, because the button's own style sheet also sets a position and may load later.
    <div className={styles.inset}>
      <CloseButton onClick={closeModal} {...props} />
    </div>
  );
}
