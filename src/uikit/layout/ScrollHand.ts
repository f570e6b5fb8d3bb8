/** Wheels and flings go on moving a list for so long after the last event that tells of them. */
const REST_AFTER = 200;
const KEYS = new Set(["ArrowUp", "ArrowDown", "PageUp", "PageDown", "Home", "End", " ", "Tab"]);
const FIELDS = "input, textarea, [contenteditable]";

/**
 * Records what the user does to scroll an element. Browsers move it on their own as well, when its content or its room
 * becomes smaller, and afterwards nothing in the element tells one from the other.
 */
export class ScrollHand {
  private lastAct = Number.NEGATIVE_INFINITY;
  private lastMove = Number.NEGATIVE_INFINITY;
  private lastStep = 0;
  private lastJump = Number.NEGATIVE_INFINITY;

  /** `onAct` is called when the user begins to scroll, and again and again while they do. */
  constructor(private readonly onAct?: () => void) {}

  /** Whether the element may be moving by the user's hand. */
  get isScrolling(): boolean {
    return performance.now() - Math.max(this.lastAct, this.lastMove) < REST_AFTER;
  }

  /** They were last on their way to the beginning. */
  get isGoingBack(): boolean {
    return this.isScrolling && this.lastStep < 0;
  }

  /** Whether the user, or a jump that they asked for, has taken the element elsewhere: a glide from before then ends. */
  hasLeftSince(time: number): boolean {
    return Math.max(this.lastAct, this.lastJump) > time;
  }

  handleJump(): void {
    this.lastJump = performance.now();
  }

  /** To be called when the element has moved by no other cause: a fling goes on without further input. */
  handleMove(step: number): void {
    this.lastMove = performance.now();
    this.lastStep = step;
  }

  /** Listens until the signal ends it. */
  watch(node: HTMLElement, signal: AbortSignal): void {
    const options = { passive: true, capture: true, signal };
    const touch = () => {
      this.lastAct = performance.now();
    };
    const act = () => {
      touch();
      this.onAct?.();
    };
    // It may be the second half of a double tap, such as on the button that has led here.
    node.addEventListener("touchstart", touch, options);
    for (const type of ["wheel", "touchmove"]) node.addEventListener(type, act, options);
    node.addEventListener(
      "pointerdown",
      // The scroll bar belongs to the element itself. The middle button lets it follow the pointer.
      ({ target, button }) => (target === node || button === 1) && act(),
      options,
    );
    // Whoever has clicked into a list scrolls it with the keys, though the focus is elsewhere.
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
