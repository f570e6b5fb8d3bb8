import { DOUBLE_PRESS_MS } from "../util/doublePress";

const CONTROLS = "a, button, [role=button]";
/** How far from the first press the second half of a double one comes, and how long after it. */
const FINGER = { px: 30, ms: 700, finishedMs: 800, linkMs: 400 };
/** The browser says which clicks belong together. */
const MOUSE_PX = 10;

const findControl = (target: EventTarget | null) => (target instanceof Element ? target.closest(CONTROLS) : null);

/** The last click that wasn't the second half of another one. */
let first = { control: null as Element | null, x: 0, y: 0, time: Number.NEGATIVE_INFINITY, isFinished: false };
/** What had the focus when the key went down that is still held. */
let keyed: Element | null = null;

/**
 * For what ends something, such as hanging up or muting: the second half of a double press would begin it anew, by the
 * same button or by whatever has taken its place.
 */
export function finishPress(): void {
  first.isFinished = true;
}

/** For a double click: its first half may have been meant for a button that has gone or moved since. */
export const hasBegunOnControl = (): boolean => first.control !== null;

let isSecond = false;

/** For what a click opens and closes: a double one leaves it open. */
export const isSecondPress = (): boolean => isSecond;

/** The same for a press that has only just begun. */
export const repeatsClick = ({ clientX, clientY, timeStamp }: PointerEvent): boolean =>
  timeStamp - first.time < DOUBLE_PRESS_MS && Math.hypot(clientX - first.x, clientY - first.y) < MOUSE_PX;

function handleClick(event: MouseEvent): void {
  const { detail, clientX: x, clientY: y, timeStamp: time } = event;
  isSecond = false;
  // A key or a script has clicked.
  if (detail === 0) return;
  const control = findControl(event.target);
  const isFinger = "pointerType" in event && event.pointerType === "touch";
  const [age, distance] = [time - first.time, Math.hypot(x - first.x, y - first.y)];
  isSecond = isFinger ? age < getSpan(control) && distance < FINGER.px : detail > 1 && distance < MOUSE_PX;
  const isElsewhere = first.control !== null && control !== first.control && !isSameLink(control, first.control);

  if (!isSecond) first = { control, x, y, time, isFinished: false };
  else if (first.isFinished) stop(event);
  // Fingers go quickly from one key or emoji to the next one, but not to what has just come under them.
  else if (isElsewhere && (isFinger ? isGone(first) : control)) stop(event);
  else if (isFinger) first = { control, x, y, time, isFinished: false };
}

/** Such as the next page's "Back". */
const isSameLink = (one: Element | null, other: Element) =>
  one?.matches("a[aria-label]") && one.getAttribute("aria-label") === other.getAttribute("aria-label");

/** Slow hands do most harm to what is finished. Quick ones find their way by heart, and a link is soon left again. */
function getSpan(control: Element | null): number {
  if (first.isFinished) return FINGER.finishedMs;
  return control?.matches("a") ? FINGER.linkMs : FINGER.ms;
}

const isGone = ({ control, x, y }: typeof first) => findControl(document.elementFromPoint(x, y)) !== control;

function handleKeyDown(event: KeyboardEvent): void {
  // Whoever has typed meanwhile presses anew.
  first.isFinished = false;
  isSecond = false;
  if (!event.repeat) keyed = document.activeElement;
  else if (
    (event.key === "Enter" || event.key === " ") &&
    findControl(event.target) &&
    document.activeElement !== keyed
  )
    stop(event);
}

function stop(event: Event): void {
  event.preventDefault();
  event.stopImmediatePropagation();
}

/**
 * From now on a double click, or a key that is held, presses only the control that it began on. Otherwise it would also
 * accept the next friend request, which moves up, or answer the question that the first click has raised.
 */
export function holdPressesTogether(): void {
  window.addEventListener("click", handleClick, true);
  window.addEventListener("keydown", handleKeyDown, true);
}
