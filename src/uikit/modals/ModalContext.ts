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

/** Closes the modal that the component stands in, whatever has opened above it since. */
export function useCloseModal(): () => void {
  const { key } = useModal();
  return () => ModalStore.pop(key);
}

/**
 * Tells whether the modal that the component stands in is still open, also true outside of any. Asked before a late
 * answer leads somewhere: whoever has closed the modal is doing something else by then.
 */
export function useIsModalOpen(): () => boolean {
  const modal = use(ModalContext);
  return () => !modal || ModalStore.hasModal(modal.key);
}

/** The heading or hidden text that names the dialog. */
export const labelIdOf = (modal: ModalState) => `${modal.key}-label`;

/** What a screen reader adds to the name when the dialog opens: in a question, what will be lost. */
export const descriptionIdOf = (modal: ModalState) => `${modal.key}-description`;
