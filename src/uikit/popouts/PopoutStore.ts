import { action, observableRef } from "mobx";
import type { ReactNode, RefObject } from "react";
import type { Placement } from "../layers/usePlacement";

export interface PopoutOptions {
  position?: Placement;
  /** Distance from the anchor: 8 pixels, if not said otherwise. */
  offsetMainAxis?: number;
  /** Shift along the anchor's edge. */
  offsetCrossAxis?: number;
  /** False leaves it where it opened while the page moves. */
  shouldAutoUpdate?: boolean;
  animationType?: "smooth" | "none";
  containerClass?: string;
  /** What it is about, for screen readers. */
  ariaLabel?: string;
  /** Leaves the page beside it in use, as under a popout that hovering has opened. */
  disableBackdrop?: boolean;
  /** False keeps it open when somebody presses beside it. */
  onCloseRequest?: (pressed: Node) => boolean;
  onOpen?: () => void;
  onClose?: () => void;
  /** Has the focus afterwards, in place of what had it before. */
  returnFocusRef?: RefObject<HTMLElement | null>;
  onContentMouseEnter?: () => void;
  onContentMouseLeave?: () => void;
}

export interface PopoutEntry extends PopoutOptions {
  readonly key: string;
  readonly target: Element;
  readonly render: (popout: { popoutKey: string; onClose: () => void }) => ReactNode;
}

/** The open popouts: one, and those that were opened from inside it, each from the one before. */
export const PopoutStore = new (class PopoutStore {
  @observableRef accessor popouts: readonly PopoutEntry[] = [];

  /** Everything closes but `parentKey` and what that lies in. */
  @action open(popout: PopoutEntry, parentKey?: string | null): void {
    this.keep(this.indexOf(parentKey) + 1);
    this.popouts = [...this.popouts, popout];
    popout.onOpen?.();
  }

  /** Draws something else in an open popout. */
  @action update(key: string, render: PopoutEntry["render"]): void {
    if (this.isOpen(key))
      this.popouts = this.popouts.map((popout) => (popout.key === key ? { ...popout, render } : popout));
  }

  /** Those that were opened from inside close with it. */
  @action close(key: string): void {
    if (this.isOpen(key)) this.keep(this.indexOf(key));
  }

  @action closeAll(): void {
    this.keep(0);
  }

  isOpen(key: string): boolean {
    return this.indexOf(key) >= 0;
  }

  hasDependents(key: string): boolean {
    return this.isOpen(key) && this.popouts.at(-1)?.key !== key;
  }

  private indexOf(key: string | null | undefined): number {
    return this.popouts.findIndex((popout) => popout.key === key);
  }

  private keep(count: number) {
    const closed = this.popouts.slice(count);
    this.popouts = this.popouts.slice(0, count);
    for (const popout of closed.reverse()) popout.onClose?.();
  }
})();
