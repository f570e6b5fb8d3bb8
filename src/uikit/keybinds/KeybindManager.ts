import { KeybindStore } from "@/core/keybinds/KeybindStore";
import type { KeybindAction } from "@/core/keybinds/keybindCatalog";
import { LayerManager } from "../layers/LayerManager";
import { ContextMenuStore } from "../menus/ContextMenuStore";
import { isForField } from "./isForField";
import { matchesCombo } from "./matchesCombo";

export interface KeybindHandler {
  run: () => void;
  /** While this doesn't hold, the key is left to other actions and to the browser. */
  when?: () => boolean;
  /** Works while a dialog, menu or popout is open, too. Others leave the page below it alone. */
  overLayers?: boolean;
  /** Runs again and again while the key is held. */
  repeats?: boolean;
}

/** Where two actions have the same keys, the first one that applies gets them. */
export type KeybindHandlers = { readonly [Action in KeybindAction]?: KeybindHandler };

/** Turns the keys pressed in this window into actions. A control that has used a key says so with `preventDefault`. */
export const KeybindManager = new (class KeybindManager {
  private handlers: KeybindHandlers = {};
  private suspended = false;

  init(handlers: KeybindHandlers): void {
    this.handlers = handlers;
    window.addEventListener("keydown", this.handleTab, true);
    document.addEventListener("keydown", this.handleKeyDown);
  }

  destroy(): void {
    this.handlers = {};
    window.removeEventListener("keydown", this.handleTab, true);
    document.removeEventListener("keydown", this.handleKeyDown);
  }

  hasHandler(action: KeybindAction): boolean {
    return action in this.handlers;
  }

  /** For as long as keys are pressed to be chosen, not to be obeyed. */
  suspend(): void {
    this.suspended = true;
  }

  resume(): void {
    this.suspended = false;
  }

  /** Tab begins keyboard mode on its way down to the controls, so its action is asked before that. */
  private readonly handleTab = (event: KeyboardEvent) => {
    if (event.key === "Tab") this.handleKeyDown(event);
  };

  private readonly handleKeyDown = (event: KeyboardEvent) => {
    // Filling in a form, browsers send events of this name that have no key.
    if (this.suspended || !event.key || event.defaultPrevented || event.isComposing || isForField(event)) return;
    const handler = this.findHandler(event);
    if (!handler) return;
    event.preventDefault();
    if (event.repeat && !handler.repeats) return;
    // It would hang over whatever the action opens.
    ContextMenuStore.close();
    handler.run();
  };

  private findHandler(event: KeyboardEvent): KeybindHandler | undefined {
    return Object.entries(this.handlers).find(
      ([action, { when, overLayers }]) =>
        matchesCombo(event, KeybindStore.getCombo(action as KeybindAction)) &&
        (overLayers || !LayerManager.hasLayers) &&
        (when?.() ?? true),
    )?.[1];
  }
})();
