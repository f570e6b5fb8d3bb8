import { type ReactNode, type RefObject, useEffect, useState } from "react";
import type { ScrollerHandle } from "@/uikit/layout/ScrollerHandle";
import { classes } from "@/uikit/styles/classes";
import styles from "./ScrollIndicators.module.css";

type Severity = "mention" | "unread";
type Side = "above" | "below";

interface Candidate {
  element: HTMLElement;
  severity: Severity;
  distance: number;
}

const isBetter = (a: Candidate, b: Candidate | undefined) =>
  !b || (a.severity === b.severity ? a.distance < b.distance : a.severity === "mention");

/** Returns for each side the nearest item out of view with a mention, or else the nearest with unread messages. */
function findUnreadOutOfView(area: HTMLElement): Partial<Record<Side, Candidate>> {
  const { top, bottom } = area.getBoundingClientRect();
  const found: Partial<Record<Side, Candidate>> = {};
  if (top === bottom) return found; // not laid out yet
  for (const element of area.querySelectorAll<HTMLElement>("[data-scroll-severity]")) {
    const box = element.getBoundingClientRect();
    const side = box.bottom <= top ? "above" : box.top >= bottom ? "below" : null;
    if (!side) continue;
    const distance = side === "above" ? top - box.bottom : box.top - bottom;
    const candidate = { element, severity: element.dataset.scrollSeverity as Severity, distance };
    if (isBetter(candidate, found[side])) found[side] = candidate;
  }
  return found;
}

interface ScrollIndicatorsProps {
  scroller: RefObject<ScrollerHandle | null>;
  label: ReactNode;
}

/** Buttons that scroll to unread items above and below the visible part of a list. */
export function ScrollIndicators({ scroller, label }: ScrollIndicatorsProps) {
  const [found, setFound] = useState<Partial<Record<Side, Candidate>>>({});

  useEffect(() => {
    const area = scroller.current?.getScrollerNode();
    if (!area) return;
    let frame = 0;
    let last: typeof found | undefined;
    const update = () => {
      cancelAnimationFrame(frame);
      frame = requestAnimationFrame(() => {
        const next = findUnreadOutOfView(area);
        // Compared here, because React would queue an update even if nothing has changed.
        if (!last || !isSame(last, next)) setFound(next);
        last = next;
      });
    };
    update();
    // Other components draw the items and set `data-scroll-severity`.
    const marks = new MutationObserver(update);
    marks.observe(area, { subtree: true, childList: true, attributeFilter: ["data-scroll-severity"] });
    area.addEventListener("scroll", update, { passive: true });
    const size = new ResizeObserver(update);
    size.observe(area);
    return () => {
      cancelAnimationFrame(frame);
      marks.disconnect();
      area.removeEventListener("scroll", update);
      size.disconnect();
    };
  }, [scroller]);

  return (["above", "below"] as const).map((side) => {
    const target = found[side];
    if (!target) return null;
    return (
      <button
        key={side}
        type="button"
        data-small
        className={classes(styles.pointer, styles[side], styles[target.severity])}
        onClick={() => target.element.scrollIntoView({ behavior: "smooth", block: "nearest" })}
      >
        {label}
      </button>
    );
  });
}

const isSame = (a: Partial<Record<Side, Candidate>>, b: Partial<Record<Side, Candidate>>) =>
  (["above", "below"] as const).every(
    (side) => a[side]?.element === b[side]?.element && a[side]?.severity === b[side]?.severity,
  );
