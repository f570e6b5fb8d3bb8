import { type CSSProperties, type ReactNode, type SyntheticEvent, useRef } from "react";
import { isSecondHalf } from "../layers/isSecondHalf";
import { useLayer } from "../layers/useLayer";
import { classes } from "../styles/classes";
import { InOverlayRootContext } from "./InOverlayRootContext";
import styles from "./Sheet.module.css";
import { getInitialSnap, normalizeSnapPoints } from "./snapPoints";
import { useSheetDrag } from "./useSheetDrag";

export interface SheetPanelProps {
  onClose: () => void;
  /** Resting heights, as fractions of the window's height. */
  snapPoints?: readonly number[];
  /** The index of the initial snap point; 0 is closed. */
  initialSnap?: number;
  surface?: "primary" | "secondary" | "tertiary";
  backdropOpacity?: number;
  showBackdrop?: boolean;
  repeatsCoveredButtons?: boolean;
  className?: string;
  "aria-label"?: string;
  "aria-labelledby"?: string;
  children: ReactNode;
}

// React bubbles events through portals; they must not reach the element that opened the sheet.
const keepInside = (event: SyntheticEvent) => event.stopPropagation();

export function SheetPanel({
  onClose,
  snapPoints = [0, 0.6, 1],
  initialSnap = 1,
  surface = "secondary",
  backdropOpacity = 0.7,
  showBackdrop = true,
  repeatsCoveredButtons,
  className,
  "aria-label": label,
  "aria-labelledby": labelId,
  children,
}: SheetPanelProps) {
  const layer = useRef<HTMLDivElement>(null);
  const panel = useRef<HTMLDivElement>(null);
  const points = normalizeSnapPoints(snapPoints);
  const { height, onPointerDown } = useSheetDrag(panel, points, getInitialSnap(points.length, initialSnap), onClose);
  useLayer(layer, { type: "sheet", isModal: true, repeatsCoveredButtons, onClose, initialFocus: panel });

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only keeps events to itself
    <div
      ref={layer}
      className={styles.layer}
      onClick={keepInside}
      onKeyDown={keepInside}
      onPointerDown={keepInside}
      onContextMenu={keepInside}
    >
      {showBackdrop && (
        // biome-ignore lint/a11y/noStaticElementInteractions: a tap is a shortcut, Escape and Back do the same
        // biome-ignore lint/a11y/useKeyWithClickEvents: see above
        <div
          className={styles.backdrop}
          style={{ "--dim": backdropOpacity } as CSSProperties}
          // Not on pointerdown: the rest of the tap would land on the page below. Nor for the second half of the double tap
          // that opened the sheet.
          onClick={(event) => isSecondHalf(event) || onClose()}
        />
      )}
      <div
        ref={panel}
        role="dialog"
        aria-modal="true"
        aria-label={label}
        aria-labelledby={labelId}
        tabIndex={-1}
        data-focus-ring="off"
        className={classes(styles.panel, styles[surface], className)}
        style={{ height: `${height * 100}dvh` }}
        onPointerDown={onPointerDown}
      >
        <InOverlayRootContext value={false}>{children}</InOverlayRootContext>
      </div>
    </div>
  );
}
