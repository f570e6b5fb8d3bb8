import { use } from "react";
import { createPortal } from "react-dom";
import { overlayRoot } from "../layers/overlayRoot";
import { Presence } from "../layout/Presence";
import { InOverlayRootContext } from "./InOverlayRootContext";
import { SheetPanel, type SheetPanelProps } from "./SheetPanel";

export interface SheetProps extends SheetPanelProps {
  isOpen: boolean;
}

/** A panel that slides up from the bottom edge of a phone and follows the finger. */
export function Sheet({ isOpen, ...rest }: SheetProps) {
  const isInOverlayRoot = use(InOverlayRootContext);
  const sheet = <Presence covers>{isOpen && <SheetPanel key="sheet" {...rest} />}</Presence>;
  return isInOverlayRoot ? sheet : createPortal(sheet, overlayRoot);
}
