import { action, computed, observableRef } from "mobx";
import type { ReactElement } from "react";
import { ToastStore } from "../toasts/ToastStore";
import { cancelPendingOpenings } from "../util/pendingOpenings";

interface ModalOptions {
  /** Only one modal with the same key can be open. By default, each modal gets a new key. */
  key?: string;
  /** Stays drawn under the modals above it, and is not opened again while it is open. */
  isBackground?: boolean;
}

export interface ModalEntry {
  readonly key: string;
  /** Distinguishes the modal from an earlier one with the same key, which may still be fading. */
  readonly opening: number;
  readonly element: ReactElement;
  readonly isBackground: boolean;
}

/** Returns a text by which `isAlike` compares props. Leaves out objects, because records can't always be serialised. */
const signatureOf = ({ element }: ModalEntry) =>
  Object.values(element.props as object)
    .filter((value) => typeof value !== "object" && typeof value !== "function")
    .join();
const isAlike = (one: ModalEntry, other: ModalEntry) =>
  one.element.type === other.element.type && signatureOf(one) === signatureOf(other);

/** The stack of modals, the lowest first. The functions that open them are in `src/open/`. */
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

  /** Closes the modal with that key. There is no `pop` for the top one: after an await, that may be another modal. */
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

  /** In a row of modals without `isBackground`, only the top one is shown, and only the lowest dims what is below. */
  @computed get orderedModals() {
    const top = this.modals.findLastIndex((entry) => !entry.isBackground);
    return this.modals.map((entry, index) => ({
      ...entry,
      stackIndex: index,
      isVisible: entry.isBackground || index === top,
      needsBackdrop: entry.isBackground || index === 0 || this.modals[index - 1]!.isBackground,
    }));
  }

  /** An Easter egg for users who open the same two modals alternately, one above the other. */
  private checkAlternatingStackPattern() {
    const [a, b, ...rest] = this.modals.slice(-5);
    if (this.hasShownStackingToast || !a || !b || rest.length < 3 || isAlike(a, b)) return;
    if (!rest.every((entry, index) => isAlike(entry, index % 2 === 0 ? a : b))) return;
    this.hasShownStackingToast = true;
    ToastStore.createToast({ type: "info", children: "Having fun?", timeout: 3000 });
  }
})();
