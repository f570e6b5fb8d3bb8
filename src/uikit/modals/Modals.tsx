import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { createPortal } from "react-dom";
import { OverlayErrorBoundary } from "../layers/OverlayErrorBoundary";
import { overlayRoot } from "../layers/overlayRoot";
import { Presence } from "../layout/Presence";
import { ModalContext } from "./ModalContext";
import { ModalStore } from "./ModalStore";

/** Draws the stack of modals. Mounted once. */
export const Modals = observer(function Modals(): ReactNode {
  return createPortal(
    <Presence covers>
      {ModalStore.orderedModals.map(({ element, opening, ...modal }) => (
        <ModalContext key={modal.key} value={modal}>
          <OverlayErrorBoundary key={opening} onClose={() => ModalStore.pop(modal.key)}>
            {element}
          </OverlayErrorBoundary>
        </ModalContext>
      ))}
    </Presence>,
    overlayRoot,
  );
});
