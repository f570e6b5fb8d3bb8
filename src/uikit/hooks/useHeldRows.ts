import { action, observable, untracked } from "mobx";
import { type PointerEvent, useRef } from "react";
import { hasActedSince } from "../focus/writing";

/** Milliseconds for which rows stay after the mouse's last movement or press: the user may be about to click. */
const AIM_MS = 1000;
/** Milliseconds after a click in a menu or dialog in which changes show at once, as its result. */
const RESULT_MS = 500;

type List = "cards" | "channels" | "conversations" | "friends" | "members" | "rail";

/** The list over which the mouse is moving. */
const aimed = observable.box<List | null>(null);
const release = action(() => aimed.set(null));
let timer: ReturnType<typeof setTimeout> | undefined;
/** When a row was last clicked. A second click may follow at the same place, and must hit the same row. */
let lastRowClick = Number.NEGATIVE_INFINITY;

/** Returns handlers for the element around a list's rows. */
export function followAim(list: List) {
  const aim = action(({ pointerType }: PointerEvent) => {
    if (pointerType !== "mouse") return;
    clearTimeout(timer);
    timer = setTimeout(release, AIM_MS);
    aimed.set(list);
  });
  return {
    onPointerMove: aim,
    onPointerDown: aim,
    onPointerLeave: release,
    onClickCapture: () => {
      lastRowClick = performance.now();
    },
  };
}

/**
 * Returns the rows to show in a list: while the mouse moves over them, only the user changes them. Changes by others wait,
 * because they would put another row under the pointer. Call this in an `observer`.
 *
 * `own` is what only the user can change, such as the order. It shows at once, however late the server is.
 */
export function useHeldRows<Rows>(list: List, newest: Rows, own?: string | boolean): Rows {
  const shown = useRef({ rows: newest, own });
  const isResult = own !== shown.current.own || hasActedSince(Math.max(lastRowClick, performance.now() - RESULT_MS));
  const isAimed = () => aimed.get() === list;
  // Observed only if the rows change meanwhile, so that the mouse's movement alone redraws nothing.
  const isHeld = !isResult && untracked(isAimed) && isAimed();
  if (!isHeld) shown.current = { rows: newest, own };
  return shown.current.rows;
}
