import { type CSSProperties, type ReactNode, type SyntheticEvent, useRef } from "react";
import { useLayer } from "../layers/useLayer";
import { classes } from "../styles/classes";
import styles from "./Sheet.module.css";
import { SheetEntryContext } from "./SheetContext";
import { getInitialSnap, normalizeSnapPoints } from "./snapPoints";
import { useSheetDrag } from "./useSheetDrag";

export interface SheetPanelProps {
  onClose: () => void;
  /** Heights at which it rests, as parts of the window's. */
  snapPoints?: readonly number[];
  /** The height it opens at: its place among them, closed being 0. */
  initialSnap?: number;
  surface?: "primary" | "secondary" | "tertiary";
  backdropOpacity?: number;
  showBackdrop?: boolean;
  className?: string;
  "aria-label"?: string;
  children: ReactNode;
}

// React hands events on to where the sheet was opened. What is pressed in here is no business of the row below.
const keepInside = (event: SyntheticEvent) => event.stopPropagation();

export function SheetPanel({
  onClose,
  snapPoints = [0, 0.6, 1],
  initialSnap = 1,
  surface = "secondary",
  backdropOpacity = 0.7,
  showBackdrop = true,
  className,
  "aria-label": label,
  children,
}: SheetPanelProps) {
  const layer = useRef<HTMLDivElement>(null);
  const panel = useRef<HTMLDivElement>(null);
  const points = normalizeSnapPoints(snapPoints);
  const { height, onPointerDown } = useSheetDrag(panel, points, getInitialSnap(points.length, initialSnap), onClose);
  useLayer(layer, { type: "sheet", isModal: true, onClose, initialFocus: panel });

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
        // biome-ignore lint/a11y/noStaticElementInteractions: closing by finger is a shortcut, Escape and Back do the same
        // biome-ignore lint/a11y/useKeyWithClickEvents: see above
        <div
          className={styles.backdrop}
          style={{ "--dim": backdropOpacity } as CSSProperties}
          // Not as the finger comes down: the rest of the tap would land on what lies below.
          onClick={onClose}
        />
      )}
      <div
        ref={panel}
        role="dialog"
        aria-modal="true"
        aria-label={label}
        tabIndex={-1}
        data-focus-ring="off"
        className={classes(styles.panel, styles[surface], className)}
        style={{ height: `${height * 100}dvh` }}
        onPointerDown={onPointerDown}
      >
        <SheetEntryContext value={false}>{children}</SheetEntryContext>
      </div>
    </div>
  );
}
