const CONTROLS = "a, button, [role=button]";
/** Pixels. The browser counts quick taps on neighbours as one double tap. */
const HAND_TREMOR = 10;

const findControl = ({ target }: Event) => (target instanceof Element ? target.closest(CONTROLS) : null);

/** Where the clicks began that the browser counts as one double click. */
let clicked: { control: Element | null; isOnPage: boolean; x: number; y: number } | undefined;
/** Milliseconds. Slow hands, and a page that has changed under them. */
const FINISHED_MS = 800;
const FINGER = 30;
let last = { x: 0, y: 0, time: Number.NEGATIVE_INFINITY };
let finished: typeof last | undefined;

/**
 * For what ends something, such as hanging up: the second half of a double press would begin anew, by the same button or
 * by whatever has taken its place.
 */
export function finishPress(): void {
  finished = last;
}

/** What had the focus when the key went down that is still held. */
let keyed: Element | null = null;

function handleClick(event: MouseEvent): void {
  const control = findControl(event);
  const isOnPage = !control?.closest(".overlay-root");
  // Two taps on a phone's page are two steps of the same way, such as Back and Back. Only what opens may catch the second,
  // or what lies under a sheet that the first has closed.
  const isOnItsWay = "pointerType" in event && event.pointerType === "touch" && isOnPage && clicked?.isOnPage;
  const { detail, clientX: x, clientY: y } = event;
  // A key or a script has clicked.
  if (detail === 0) return;
  const isRest =
    finished && event.timeStamp - finished.time < FINISHED_MS && Math.hypot(x - finished.x, y - finished.y) < FINGER;
  if (isRest) {
    stop(event);
    return;
  }
  last = { x, y, time: event.timeStamp };
  const isSecond = detail > 1 && clicked && Math.hypot(x - clicked.x, y - clicked.y) < HAND_TREMOR;
  if (!isSecond) clicked = { control, isOnPage, x, y };
  else if (control && clicked?.control && control !== clicked.control && !isOnItsWay) stop(event);
}

function handleKeyDown(event: KeyboardEvent): void {
  if (!event.repeat) keyed = document.activeElement;
  else if ((event.key === "Enter" || event.key === " ") && findControl(event) && document.activeElement !== keyed)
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
