import { observer } from "mobx-react-lite";
import { useEffect, useRef } from "react";
import { usePlacement } from "../layers/usePlacement";
import { classes } from "../styles/classes";
import type { ShownTooltip } from "./TooltipStore";
import styles from "./Tooltips.module.css";

export const TooltipBubble = observer(function TooltipBubble({
  id,
  anchor,
  onPointerEnter,
  onPointerLeave,
  ...look
}: ShownTooltip) {
  const { text, type = "normal", position = "top", maxWidth = "default", size = "default" } = look;
  const bubble = useRef<HTMLDivElement>(null);
  const arrow = useRef<HTMLSpanElement>(null);
  usePlacement(anchor, bubble, { placement: position, arrowRef: arrow });
  const content = typeof text === "function" ? text() : text;

  // Sets the attribute on the DOM element, so that React doesn't redraw the trigger when the bubble appears.
  useEffect(() => {
    const hasName = anchor.hasAttribute("aria-label") || anchor.textContent?.trim();
    const attribute = hasName ? "aria-describedby" : "aria-labelledby";
    if (anchor.hasAttribute(attribute)) return;
    anchor.setAttribute(attribute, id);
    return () => anchor.removeAttribute(attribute);
  }, [anchor, id]);

  return (
    <div
      ref={bubble}
      id={id}
      role="tooltip"
      hidden={!content}
      className={classes(
        styles.bubble,
        styles[type],
        styles[maxWidth],
        styles[size],
        look.isHoverable && styles.hoverable,
      )}
      onPointerEnter={onPointerEnter}
      onPointerLeave={onPointerLeave}
    >
      <span ref={arrow} className={styles.arrow} />
      {content}
    </div>
  );
});
