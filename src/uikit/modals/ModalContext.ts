import { createContext, use } from "react";
import { ModalStore } from "./ModalStore";

interface ModalState {
  key: string;
  stackIndex: number;
  isVisible: boolean;
  needsBackdrop: boolean;
}

export const ModalContext = createContext<ModalState | null>(null);

export function useModal(): ModalState {
  const modal = use(ModalContext);
  if (!modal) throw new Error("Parts of a modal must stand inside one.");
  return modal;
}

/** Returns a function that closes the modal around the component, even if another one is above it. */
export function useCloseModal(): () => void {
  const { key } = useModal();
  return () => ModalStore.pop(key);
}

/**
 * Returns a function that tells whether the modal around the component is still open. Outside of a modal, it returns
 * true. Call that function before a late answer opens something: a user who has closed the modal is busy elsewhere.
 */
export function useIsModalOpen(): () => boolean {
  const modal = use(ModalContext);
  return () => !modal || ModalStore.hasModal(modal.key);
}

/** Returns the id of the heading or hidden text that names the dialog. */
export const labelIdOf = (modal: ModalState) => `${modal.key}-label`;

/** Returns the id of the text that screen readers add to the dialog's name, such as what a question will delete. */
export const descriptionIdOf = (modal: ModalState) => `${modal.key}-description`;
