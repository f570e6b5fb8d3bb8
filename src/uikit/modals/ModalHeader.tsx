import type { ReactNode } from "react";
import { CloseButton } from "../buttons/CloseButton";
import { labelIdOf, useCloseModal, useModal } from "./ModalContext";
import styles from "./ModalParts.module.css";

interface ModalHeaderProps {
  title: ReactNode;
  icon?: ReactNode;
  hideCloseButton?: boolean;
  /** Replaces the default close action. */
  onClose?: () => void;
  /** Stands under the title. */
  children?: ReactNode;
}

export function ModalHeader({ title, icon, hideCloseButton = false, onClose, children }: ModalHeaderProps) {
  const modal = useModal();
  const closeModal = useCloseModal();
  return (
    <header className={styles.header}>
      <div className={styles.titleRow}>
        {icon}
        <h3 id={labelIdOf(modal)} className={styles.title}>
          {title}
        </h3>
        {!hideCloseButton && <CloseButton onClick={onClose ?? closeModal} />}
      </div>
      {children}
    </header>
  );
}
