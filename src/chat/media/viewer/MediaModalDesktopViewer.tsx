import { type PointerEvent, type ReactNode, useRef, useState } from "react";
import { clamp } from "@/core/util/clamp";
import styles from "./MediaViewerModal.module.css";

const ZOOM = 2.5;
/** A press that moves by fewer pixels is a click. */
const CLICK_TRAVEL = 5;
const CENTER = { x: 0, y: 0 };

interface MediaModalDesktopViewerProps {
  isZoomed: boolean;
  onZoom: (isZoomed: boolean) => void;
  children: ReactNode;
}

/** Zooms in and out on a click. A drag moves the enlarged picture, but not beyond its edges. */
export function MediaModalDesktopViewer({ isZoomed, onZoom, children }: MediaModalDesktopViewerProps) {
  const [pan, setPan] = useState(CENTER);
  const [isDragging, setIsDragging] = useState(false);
  const press = useRef<{ x: number; y: number; travel: number }>(null);
  if (!isZoomed && pan !== CENTER) setPan(CENTER);

  function handlePointerDown(event: PointerEvent) {
    if (event.button !== 0) return;
    event.currentTarget.setPointerCapture(event.pointerId);
    press.current = { x: event.clientX, y: event.clientY, travel: 0 };
  }

  function handlePointerMove({ clientX, clientY, currentTarget: media }: PointerEvent<HTMLElement>) {
    const last = press.current;
    if (!last || !isZoomed) return;
    const [x, y] = [clientX - last.x, clientY - last.y];
    press.current = { x: clientX, y: clientY, travel: last.travel + Math.hypot(x, y) };
    const { clientWidth, clientHeight } = media.parentElement!;
    const roomX = Math.max(0, (ZOOM * media.offsetWidth - clientWidth) / 2);
    const roomY = Math.max(0, (ZOOM * media.offsetHeight - clientHeight) / 2);
    setIsDragging(press.current.travel >= CLICK_TRAVEL);
    setPan((pan) => ({ x: clamp(pan.x + x, -roomX, roomX), y: clamp(pan.y + y, -roomY, roomY) }));
  }

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: keyboard users zoom with the toolbar
    // biome-ignore lint/a11y/useKeyWithClickEvents: as above
    <div
      className={styles.zoomable}
      data-dragging={isDragging || undefined}
      style={{ transform: `translate(${pan.x}px, ${pan.y}px) scale(${isZoomed ? ZOOM : 1})` }}
      onPointerDown={handlePointerDown}
      onPointerMove={handlePointerMove}
      // The second click of a double click must not undo the first.
      onClick={({ detail }) => !isDragging && detail !== 2 && onZoom(!isZoomed)}
      onLostPointerCapture={() => {
        press.current = null;
        // The drag's own click event comes before this timeout, and must not zoom.
        setTimeout(() => setIsDragging(false));
      }}
    >
      {children}
    </div>
  );
}
