/** How long a wheel or fling may go on scrolling a list after its last event, in milliseconds. */
const REST_AFTER = 200;
const KEYS = new Set(["ArrowUp", "ArrowDown", "PageUp", "PageDown", "Home", "End", " ", "Tab"]);
const FIELDS = "input, textarea, [contenteditable]";

/**
 * Records whether it is the user who scrolls an element. Browsers also scroll by themselves when the content or the
 * viewport shrinks, and the `scroll` event doesn't tell the two apart.
 */
export class UserScrollTracker {
  private lastInput = Number.NEGATIVE_INFINITY;
  private lastMove = Number.NEGATIVE_INFINITY;
  private lastStep = 0;
  private lastJump = Number.NEGATIVE_INFINITY;

  /** `onUserInput` is called repeatedly while the user scrolls. */
  constructor(private readonly onUserInput?: () => void) {}

  /** Whether the user may be scrolling the element. */
  get isScrolling(): boolean {
    return performance.now() - Math.max(this.lastInput, this.lastMove) < REST_AFTER;
  }

  /** Whether the user is scrolling towards the beginning. */
  get isGoingBack(): boolean {
    return this.isScrolling && this.lastStep < 0;
  }

  /** Whether the user has scrolled or jumped since `time`. A scroll animation that began at `time` must end then. */
  hasScrolledSince(time: number): boolean {
    return Math.max(this.lastInput, this.lastJump) > time;
  }

  /** Call it when the app jumps to another position. */
  handleJump(): void {
    this.lastJump = performance.now();
  }

  /** Call it for a scroll by `step` pixels without a known cause: it may be a fling, which sends no input events. */
  handleMove(step: number): void {
    this.lastMove = performance.now();
    this.lastStep = step;
  }

  /** Listens to the user's input until the signal is aborted. */
  watch(node: HTMLElement, signal: AbortSignal): void {
    const options = { passive: true, capture: true, signal };
    const touch = () => {
      this.lastInput = performance.now();
    };
    const act = () => {
      touch();
      this.onUserInput?.();
    };
    // Doesn't call `onUserInput` yet: a double tap on the button that opened the list may end here.
    node.addEventListener("touchstart", touch, options);
    for (const type of ["wheel", "touchmove"]) node.addEventListener(type, act, options);
    node.addEventListener(
      "pointerdown",
      // A press on the scroll bar has the element itself as its target. The middle button starts autoscrolling.
      ({ target, button }) => (target === node || button === 1) && act(),
      options,
    );
    // After a click into a list, keys scroll it even if the focus is elsewhere.
    window.addEventListener(
      "keydown",
      ({ key, target }) => {
        const isWriting = target instanceof Element && target.matches(FIELDS) && !key.startsWith("Page");
        if (KEYS.has(key) && !isWriting) act();
      },
      options,
    );
  }
}
