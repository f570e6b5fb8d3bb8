import { action, observable, untracked } from "mobx";
import { type PointerEvent, useRef } from "react";
import { hasActedSince } from "../focus/writing";

/** Milliseconds for which rows stay after the mouse's last movement: the user may be about to click. */
const AIM_MS = 1000;
/** Milliseconds after a click in which changes show at once, as its result. The user needs longer to aim again. */
const RESULT_MS = 500;

type List = "cards" | "channels" | "conversations" | "friends" | "members" | "rail";

/** The list over which the mouse is moving. */
const aimed = observable.box<List | null>(null);
const release = action(() => aimed.set(null));
let timer: ReturnType<typeof setTimeout> | undefined;

/** Returns handlers for the element around a list's rows. */
export const followAim = (list: List) => ({
  onPointerMove: action(({ pointerType }: PointerEvent) => {
    if (pointerType !== "mouse") return;
    clearTimeout(timer);
    timer = setTimeout(release, AIM_MS);
    aimed.set(list);
  }),
  onPointerLeave: release,
});

/**
 * Returns the rows to show in a list. While the mouse moves over the list, changes by others wait: they would put another
 * row under the pointer, and the user would write to the wrong people. Call this in an `observer`.
 *
 * `own` is what the user changes, such as the order. When it changes, the rows show at once, however late the server is.
 */
export function useHeldRows<Rows>(list: List, newest: Rows, own?: string | boolean): Rows {
  const shown = useRef({ rows: newest, own });
  // Not in the rail: a click reads a conversation, which then leaves the rail, and the next unread one must stay in place.
  const isResult = own !== shown.current.own || (list !== "rail" && hasActedSince(performance.now() - RESULT_MS));
  const isAimed = () => aimed.get() === list;
  // Observed only if the rows change meanwhile, so that the mouse's movement alone redraws nothing.
  const isHeld = !isResult && untracked(isAimed) && isAimed();
  if (!isHeld) shown.current = { rows: newest, own };
  return shown.current.rows;
}
