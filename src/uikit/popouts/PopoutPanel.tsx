import { observer } from "mobx-react-lite";
import { useEffect, useEffectEvent, useRef, useState } from "react";
import { WindowStore } from "@/core/window/WindowStore";
import { LayerManager } from "../layers/LayerManager";
import { swallowPress } from "../layers/swallowPress";
import { useLayer } from "../layers/useLayer";
import { usePlacement } from "../layers/usePlacement";
import { usePressAnywhere } from "../layers/usePressAnywhere";
import { useIsPresent } from "../layout/Presence";
import { classes } from "../styles/classes";
import { PopoutContext } from "./PopoutContext";
import { type OpenPopout, PopoutStore } from "./PopoutStore";
import styles from "./Popouts.module.css";

// Minimum distances from the window's edges in pixels, by the length of the window's shorter side.
const EDGES = [
  { below: 400, padding: 6 },
  { below: 768, padding: 8 },
  { below: 1024, padding: 12 },
  { below: Number.POSITIVE_INFINITY, padding: 16 },
];

function getEdgePadding(): number {
  const { width, height } = WindowStore.windowSize;
  return EDGES.find(({ below }) => Math.min(width, height) < below)!.padding;
}

interface PopoutPanelProps {
  popout: OpenPopout;
  /** Whether the popout was opened from inside another one. */
  isNested: boolean;
}

/** Draws an open popout. An observer, so that the content follows the stores that its render function reads. */
export const PopoutPanel = observer(function PopoutPanel({ popout, isNested }: PopoutPanelProps) {
  const { key, target, disableBackdrop = false } = popout;
  const panel = useRef<HTMLDivElement>(null);
  const isPresent = useIsPresent();
  // While this panel fades out, a new popout may already have the same key.
  const close = () => {
    if (isPresent) PopoutStore.close(key);
  };
  useLayer(panel, {
    type: "popout",
    isModal: !isNested && !disableBackdrop,
    onClose: close,
    initialFocus: "first",
    takesFocus: !disableBackdrop,
    returnFocus: popout.returnFocusRef,
  });
  const [anchor] = useState(() => {
    const { point } = popout;
    return point ? { getBoundingClientRect: () => new DOMRect(point.x, point.y) } : target;
  });
  usePlacement(anchor, panel, {
    placement: popout.position ?? "bottom",
    offset: popout.offsetMainAxis,
    crossOffset: popout.offsetCrossAxis,
    padding: getEdgePadding(),
    follows: popout.shouldAutoUpdate,
  });

  usePressAnywhere((pressed) => {
    const isBeside = !isNested && !LayerManager.isAtOrAbove(panel.current!, pressed) && !target.contains(pressed);
    // The press that closes a menu does nothing else.
    if (!isBeside || LayerManager.hasType("contextmenu") || popout.onCloseRequest?.(pressed) === false) return;
    if (!disableBackdrop) swallowPress();
    close();
  });

  const closeWithTarget = useEffectEvent(() => {
    if (!target.isConnected) close();
  });
  useEffect(() => {
    const observer = new MutationObserver(() => closeWithTarget());
    observer.observe(document.body, { childList: true, subtree: true });
    return () => observer.disconnect();
  }, []);

  return (
    <div
      ref={panel}
      id={key}
      role="dialog"
      aria-label={popout.ariaLabel ?? target.ariaLabel ?? target.textContent}
      data-popout={key}
      tabIndex={-1}
      data-focus-ring="off"
      className={classes(styles.panel, popout.animationType === "none" && styles.instant, popout.containerClass)}
      onPointerEnter={popout.onContentMouseEnter}
      onPointerLeave={popout.onContentMouseLeave}
    >
      <PopoutContext value={key}>{popout.currentRender.get()({ popoutKey: key, onClose: close })}</PopoutContext>
    </div>
  );
});
