import { action, type IObservableValue, observable, observableRef } from "mobx";
import type { ReactNode, RefObject } from "react";
import type { Placement } from "../layers/usePlacement";

export interface PopoutOptions {
  position?: Placement;
  /** Where it opens instead of beside its target, which may be as high as the window. */
  point?: { readonly x: number; readonly y: number };
  /** Distance from the anchor: 8 pixels, if not said otherwise. */
  offsetMainAxis?: number;
  /** Shift along the anchor's edge. */
  offsetCrossAxis?: number;
  /** False leaves it where it opened while the page moves. */
  shouldAutoUpdate?: boolean;
  animationType?: "smooth" | "none";
  containerClass?: string;
  /** The label for screen readers; by default its trigger's. */
  ariaLabel?: string;
  /** Leaves the page interactive, as for hover popouts. */
  disableBackdrop?: boolean;
  /** Returning false keeps it open on a press outside or on its trigger. */
  onCloseRequest?: (pressed: Node) => boolean;
  onOpen?: () => void;
  onClose?: () => void;
  /** Gets the focus on close, instead of the previously focused element. */
  returnFocusRef?: RefObject<HTMLElement | null>;
  onContentMouseEnter?: () => void;
  onContentMouseLeave?: () => void;
}

export interface PopoutEntry extends PopoutOptions {
  readonly key: string;
  readonly target: Element;
  readonly render: (popout: { popoutKey: string; onClose: () => void }) => ReactNode;
}

export interface OpenPopout extends PopoutEntry {
  /** Distinguishes it from an earlier popout with the same key, which may still be fading. */
  readonly opening: number;
  /** Observed apart from the list: an owner that reads `isOpen` would otherwise redraw for its own update, for ever. */
  readonly currentRender: IObservableValue<PopoutEntry["render"]>;
}

/** The open popouts, as a chain: each was opened from inside the one before. */
export const PopoutStore = new (class PopoutStore {
  @observableRef accessor popouts: readonly OpenPopout[] = [];
  /** A map, so that `isOpen` observes a single key. */
  private readonly byKey = observable.map<string, OpenPopout>([], { deep: false });
  private lastOpening = 0;

  /** Closes all others except `parentKey` and its ancestors. */
  @action open(popout: PopoutEntry, parentKey?: string | null): void {
    this.keep(this.indexOf(parentKey) + 1);
    this.close(popout.key);
    const currentRender = observable.box(popout.render, { deep: false });
    const opened = { ...popout, opening: ++this.lastOpening, currentRender };
    this.popouts = [...this.popouts, opened];
    this.byKey.set(popout.key, opened);
    popout.onOpen?.();
  }

  /** Draws something else in an open popout. */
  @action update(key: string, render: PopoutEntry["render"]): void {
    this.byKey.get(key)?.currentRender.set(render);
  }

  /** Also closes its descendants. */
  @action close(key: string): void {
    if (this.isOpen(key)) this.keep(this.indexOf(key));
  }

  /** For its opener. Closes it unless its `onCloseRequest` refuses. */
  @action requestClose(key: string): void {
    const popout = this.byKey.get(key);
    if (popout?.onCloseRequest?.(popout.target) !== false) this.close(key);
  }

  @action closeAll(): void {
    this.keep(0);
  }

  isOpen(key: string): boolean {
    return this.byKey.has(key);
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
    for (const { key } of closed) this.byKey.delete(key);
    for (const popout of closed.reverse()) popout.onClose?.();
  }
})();
