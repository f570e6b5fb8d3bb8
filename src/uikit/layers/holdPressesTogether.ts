const CONTROLS = "a, button, [role=button]";
/**
 * How long after the first press, and how far from it, the second half of a double one comes. After `finishPress`, slow
 * hands do harm.
 */
const FINGER = { ms: 700, finishedMs: 800, px: 30 };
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

function handleClick(event: MouseEvent): void {
  const { detail, clientX: x, clientY: y, timeStamp: time } = event;
  // A key or a script has clicked.
  if (detail === 0) return;
  const control = findControl(event.target);
  const isFinger = "pointerType" in event && event.pointerType === "touch";
  const [age, distance] = [time - first.time, Math.hypot(x - first.x, y - first.y)];
  const isSecond = isFinger
    ? age < (first.isFinished ? FINGER.finishedMs : FINGER.ms) && distance < FINGER.px
    : detail > 1 && distance < MOUSE_PX;
  const isElsewhere = first.control !== null && control !== first.control;

  if (!isSecond) first = { control, x, y, time, isFinished: false };
  else if (first.isFinished) stop(event);
  // Fingers go quickly from one key or emoji to the next one, but not to what has just come under them.
  else if (isElsewhere && (isFinger ? isGone(first) : control)) stop(event);
  else if (isFinger) first = { control, x, y, time, isFinished: false };
}

const isGone = ({ control, x, y }: typeof first) => findControl(document.elementFromPoint(x, y)) !== control;

function handleKeyDown(event: KeyboardEvent): void {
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
