import { useRef } from "react";
import { usePlacement } from "../layers/usePlacement";
import { classes } from "../styles/classes";
import type { ShownTooltip } from "./TooltipStore";
import styles from "./Tooltips.module.css";

export function TooltipBubble({ anchor, onPointerEnter, onPointerLeave, ...look }: Omit<ShownTooltip, "id">) {
  const { text, type = "normal", position = "top", maxWidth = "default", size = "default" } = look;
  const bubble = useRef<HTMLDivElement>(null);
  const arrow = useRef<HTMLSpanElement>(null);
  usePlacement(anchor, bubble, { placement: position, arrowRef: arrow });
  const content = typeof text === "function" ? text() : text;

  return (
    <div
      ref={bubble}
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
}
