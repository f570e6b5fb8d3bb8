import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import type { UserScrollTracker } from "./UserScrollTracker";

const AXES = {
  vertical: { position: "scrollTop", length: "scrollHeight", size: "offsetHeight", edge: "top" },
  horizontal: { position: "scrollLeft", length: "scrollWidth", size: "offsetWidth", edge: "left" },
} as const;

export type Orientation = keyof typeof AXES;

// A critically damped spring: it arrives fast and never overshoots its target.
const SPRING = { stiffness: 520, damping: 70, precision: 0.5, longest: 1400, largestStep: 0.04 };
const STEP_PARTS = 4;
const PAGE = 0.9;
/** Tolerance for the browser's rounding of scroll positions, in pixels. */
const ROUNDING = 2;

interface ScrollOptions {
  animate?: boolean;
  /** Called once the target is reached, but not if a later scroll replaces this one. */
  callback?: () => void;
  /** Set for lists whose content may shift: the animation then follows the shift, and ends when the user scrolls. */
  userScroll?: UserScrollTracker;
}

interface IntoViewOptions extends ScrollOptions {
  /** Pixels that are kept free on both sides of the target. */
  padding?: number;
  /** Aligns an out-of-view target with the start of the viewport, from either direction. */
  shouldScrollToStart?: boolean;
}

/** Scrolls a `Scroller` from outside. Positions run along its axis, in pixels from the start of its content. */
export class ScrollerHandle {
  private readonly axis: (typeof AXES)[Orientation];
  private node: HTMLElement | null = null;
  private frame = 0;

  constructor(orientation: Orientation) {
    this.axis = AXES[orientation];
  }

  readonly setNode = (node: HTMLElement | null) => {
    this.node = node;
    if (!node) cancelAnimationFrame(this.frame);
  };

  getScrollerNode(): HTMLElement | null {
    return this.node;
  }

  scrollTo({ to, animate = false, callback, userScroll }: ScrollOptions & { to: number }): void {
    cancelAnimationFrame(this.frame);
    if (this.node && animate && !AccessibilityStore.useReducedMotion) {
      this.animateTo(to, { callback, userScroll });
    } else {
      this.setPosition(to);
      callback?.();
    }
  }

  scrollIntoViewRect({ start, end, padding = 0, ...options }: IntoViewOptions & { start: number; end: number }): void {
    const [from, until] = [start - padding, end + padding];
    const [position, size] = [this.getDistanceFromTop(), this.viewportSize];
    if (from >= position && until <= position + size) options.callback?.();
    else this.scrollTo({ ...options, to: from < position || options.shouldScrollToStart ? from : until - size });
  }

  scrollIntoViewNode({ node, ...options }: IntoViewOptions & { node: HTMLElement }): void {
    const { edge, size } = this.axis;
    const origin = this.node?.getBoundingClientRect()[edge] ?? 0;
    const start = this.getDistanceFromTop() + node.getBoundingClientRect()[edge] - origin;
    this.scrollIntoViewRect({ ...options, start, end: start + node[size] });
  }

  scrollPageUp(options?: ScrollOptions): void {
    this.scrollTo({ ...options, to: this.getDistanceFromTop() - PAGE * this.viewportSize });
  }

  scrollPageDown(options?: ScrollOptions): void {
    this.scrollTo({ ...options, to: this.getDistanceFromTop() + PAGE * this.viewportSize });
  }

  scrollToTop(options?: ScrollOptions): void {
    this.scrollTo({ ...options, to: 0 });
  }

  scrollToBottom(options?: ScrollOptions): void {
    this.scrollTo({ ...options, to: this.largestPosition });
  }

  isScrolledToBottom(): boolean {
    return this.node !== null && this.getDistanceFromBottom() === 0;
  }

  getDistanceFromTop(): number {
    return this.node?.[this.axis.position] ?? 0;
  }

  getDistanceFromBottom(): number {
    return Math.max(0, this.largestPosition - this.getDistanceFromTop());
  }

  private get viewportSize(): number {
    return this.node?.[this.axis.size] ?? 0;
  }

  private get largestPosition(): number {
    return Math.max(0, (this.node?.[this.axis.length] ?? 0) - this.viewportSize);
  }

  private clamp(position: number): number {
    return Math.min(Math.max(0, position), this.largestPosition);
  }

  private setPosition(position: number) {
    if (this.node) this.node[this.axis.position] = this.clamp(position);
  }

  private animateTo(to: number, { callback, userScroll }: ScrollOptions) {
    const start = performance.now();
    let last = start;
    let velocity = 0;
    // Browsers round scroll positions, so the exact one is kept here.
    let position = this.getDistanceFromTop();

    const draw = (now: number) => {
      const shift = this.getDistanceFromTop() - position;
      if (userScroll && Math.abs(shift) > ROUNDING) {
        if (userScroll.hasScrolledSince(start)) return;
        position += shift;
        to += shift;
      }
      const target = this.clamp(to); // the content may have changed meanwhile
      const step = Math.min(Math.max(0, now - last) / 1000, SPRING.largestStep);
      last = now;
      // Integrated in small steps: one long frame would make the spring unstable.
      for (let part = 0; part < STEP_PARTS; part++) {
        velocity += ((SPRING.stiffness * (target - position) - SPRING.damping * velocity) * step) / STEP_PARTS;
        position += (velocity * step) / STEP_PARTS;
      }
      const hasSettled = Math.abs(target - position) <= SPRING.precision && Math.abs(velocity) <= SPRING.precision;
      if (hasSettled || now - start >= SPRING.longest) {
        this.setPosition(target);
        callback?.();
      } else {
        this.setPosition(position);
        this.frame = requestAnimationFrame(draw);
      }
    };
    this.frame = requestAnimationFrame(draw);
  }
}
