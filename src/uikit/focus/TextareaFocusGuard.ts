import type { MouseEvent } from "react";
import { getPage } from "@/core/shell/environment";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { LayerManager } from "../layers/LayerManager";
import { blockTyping, isTypingBlocked } from "./blockTyping";

/** Not one that can only be read, such as a message's editor while it saves: what is typed there would be lost. */
const isField = (element: Element | null) =>
  element instanceof HTMLElement &&
  (element.matches("input:not([readonly]), textarea:not([readonly])") || element.isContentEditable);

/** Whether a press beside a field leaves it the focus. On phones the keyboard goes away unless something was begun. */
export const keepsFocus = (field: Element | null): boolean =>
  isField(field) && (!MobileLayoutStore.enabled || (field as HTMLInputElement).value !== "");

/**
 * For a mouse press on what is used while one writes, or comes by itself: the field keeps the focus, and with it the next
 * keys. So does a video player, whose F would otherwise be written into the composer.
 */
export function keepFieldFocus(event: { preventDefault(): void }): void {
  const { activeElement } = document;
  if (keepsFocus(activeElement) || activeElement?.closest("[role=application]")) event.preventDefault();
}

/**
 * For a mouse press on a button that takes no focus: the next Space, which may be meant for a game, would press it again.
 * Nor does the focus stay on what was pressed before, such as the link into the call that one leaves.
 */
export function refuseFocus(event: MouseEvent): void {
  event.preventDefault();
  const { activeElement } = document;
  const isInUse = isField(activeElement) || activeElement?.closest("[role=application]");
  // A screen reader's press has no `detail`, and keeps its place.
  if (event.detail && !isInUse) (activeElement as HTMLElement | null)?.blur();
}

/** Lets the composer take the focus only when no dialog, popout or other field needs it. */
export const TextareaFocusGuard = {
  canFocusTextarea(textarea: HTMLElement | null): boolean {
    const { activeElement } = document;
    const isOtherFieldInUse = activeElement !== textarea && isField(activeElement);
    // On phones the keyboard would come up and cover half the page.
    return !MobileLayoutStore.enabled && !LayerManager.hasOverlays && !isOtherFieldInUse && !isTypingBlocked();
  },

  /** Returns whether it focused. */
  safeFocus(textarea: HTMLElement | null): boolean {
    const isAllowed = TextareaFocusGuard.canFocusTextarea(textarea);
    if (isAllowed) textarea?.focus({ preventScroll: true });
    return isAllowed;
  },

  /** When a channel goes away by itself: the next one's composer would get what is written on for it. */
  leaveTextarea(): void {
    if (!getPage()?.document) return;
    // ":focus" matches nothing while another window is in use.
    const focused = document.activeElement?.closest<HTMLElement>("[data-channel-textarea]") ?? null;
    if (TextareaFocusGuard.canFocusTextarea(focused)) blockTyping();
  },
};
