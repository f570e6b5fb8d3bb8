import { type CSSProperties, cloneElement, type ReactElement } from "react";

interface FocusRingProps {
  /** How far the ring stands off the edge, in pixels. */
  offset?: number;
  /** Draws the ring while anything inside has the focus, and none around that. */
  within?: boolean;
  enabled?: boolean;
  children: ReactElement<{ style?: CSSProperties }>;
}

/**
 * Moves the focus ring of its one child. Every focused element has a ring by itself, 2 pixels inside its edge: this is
 * for the few that need another one.
 */
export function FocusRing({ offset = -2, within = false, enabled = true, children }: FocusRingProps) {
  return cloneElement(children, {
    "data-focus-ring": enabled ? (within ? "within" : "on") : "off",
    style: { ...children.props.style, "--focus-ring-offset": `${offset}px` },
  } as object);
}
