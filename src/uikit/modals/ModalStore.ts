import { action, computed, observableRef } from "mobx";
import type { ReactElement } from "react";
import { ToastStore } from "../toasts/ToastStore";
import { cancelPendingOpenings } from "../util/pendingOpenings";

interface ModalOptions {
  /** A modal exists once under its key. Without one it gets its own. */
  key?: string;
  /** Stays drawn under the modals above it, and is not opened again while it is open. */
  isBackground?: boolean;
}

export interface ModalEntry {
  readonly key: string;
  /** Distinguishes it from an earlier modal with the same key, which may still be fading. */
  readonly opening: number;
  readonly element: ReactElement;
  readonly isBackground: boolean;
}

/** Uses primitive props only: records and elements can't always be serialised. */
const signatureOf = ({ element }: ModalEntry) =>
  Object.values(element.props as object)
    .filter((value) => typeof value !== "object" && typeof value !== "function")
    .join();
const isAlike = (one: ModalEntry, other: ModalEntry) =>
  one.element.type === other.element.type && signatureOf(one) === signatureOf(other);

/** The stack of dialogs, the lowest first. Features open theirs with a line in `src/open/`. */
export const ModalStore = new (class ModalStore {
  @observableRef accessor modals: readonly ModalEntry[] = [];
  private lastKey = 0;
  private lastOpening = 0;
  private hasShownStackingToast = false;

  @action push(
    element: ReactElement,
    { key = `modal${++this.lastKey}`, isBackground = false }: ModalOptions = {},
  ): void {
    if (!this.hasModal(key)) {
      this.modals = [...this.modals, { key, opening: ++this.lastOpening, element, isBackground }];
      this.checkAlternatingStackPattern();
    } else if (!isBackground) {
      this.update(key, element);
    }
  }

  /** Draws another element in the modal's place. */
  @action update(key: string, element: ReactElement): void {
    this.modals = this.modals.map((entry) => (entry.key === key ? { ...entry, element } : entry));
  }

  /** Always by key: after an await, the top modal may be another one. */
  @action pop(key: string): void {
    this.modals = this.modals.filter((entry) => entry.key !== key);
  }

  @action popAll(): void {
    cancelPendingOpenings();
    this.modals = [];
  }

  hasModal(key: string): boolean {
    return this.modals.some((entry) => entry.key === key);
  }

  /** Of a run of ordinary modals only the top one is shown, and only the lowest dims what is below. */
  @computed get orderedModals() {
    const top = this.modals.findLastIndex((entry) => !entry.isBackground);
    return this.modals.map((entry, index) => ({
      ...entry,
      stackIndex: index,
      isVisible: entry.isBackground || index === top,
      needsBackdrop: entry.isBackground || index === 0 || this.modals[index - 1]!.isBackground,
    }));
  }

  private checkAlternatingStackPattern() {
    const [a, b, ...rest] = this.modals.slice(-5);
    if (this.hasShownStackingToast || !a || !b || rest.length < 3 || isAlike(a, b)) return;
    if (!rest.every((entry, index) => isAlike(entry, index % 2 === 0 ? a : b))) return;
    this.hasShownStackingToast = true;
    ToastStore.createToast({ type: "info", children: "Having fun?", timeout: 3000 });
  }
})();
