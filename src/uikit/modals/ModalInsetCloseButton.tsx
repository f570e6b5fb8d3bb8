import type { ComponentProps } from "react";
import { CloseButton } from "../buttons/CloseButton";
import { classes } from "../styles/classes";
import { useCloseModal } from "./ModalContext";
import styles from "./ModalParts.module.css";

/** Closes a modal without a header, from the corner of its surface. */
export function ModalInsetCloseButton({ className, ...rest }: ComponentProps<"button">) {
  const closeModal = useCloseModal();
  return <CloseButton onClick={closeModal} {...rest} className={classes(styles.inset, className)} />;
}
