import type { ComponentProps } from "react";
import { CloseButton } from "../buttons/CloseButton";
import { useCloseModal } from "./ModalContext";
import styles from "./ModalParts.module.css";

/** Closes a modal without a header, from the corner of its surface. */
export function ModalInsetCloseButton(props: ComponentProps<"button">) {
  const closeModal = useCloseModal();
  return (
    // Placed by an element of its own: the button's style sheet, which may load later, sets a position too.
    <div className={styles.inset}>
      <CloseButton onClick={closeModal} {...props} />
    </div>
  );
}
