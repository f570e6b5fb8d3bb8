import { VisuallyHidden } from "../layout/VisuallyHidden";
import { labelIdOf, useModal } from "./ModalContext";

/** Names a modal that has no header. */
export function ModalScreenReaderLabel({ text }: { text: string }) {
  return <VisuallyHidden id={labelIdOf(useModal())}>{text}</VisuallyHidden>;
}
