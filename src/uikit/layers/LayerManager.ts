import { action, observableRef } from "mobx";

import { isNativeMobile } from "@/core/shell/NativeUtils";
import { appHistory } from "@/router/history";
import { cancelPendingOpenings } from "../util/loadComponent";
import { createBackEntry } from "./backEntry";
import { keepTabInside } from "./tabbable";

export interface Layer {
  type: "modal" | "sheet" | "popout" | "contextmenu" | "field";
  /** Absent for what has no surface of its own, such as a field that Escape puts back. */
  element?: HTMLElement;
  /** Everything below it is out of reach until it closes. */
  isModal?: boolean;
  /** Where the focus goes afterwards: the first of them that is still on the page. */
  returnTo?: readonly HTMLElement[];
  close: () => void;
}

/** What lies above the page, in the order in which it opened. Escape and Back close exactly the last. */
export const LayerManager = new (class LayerManager {
  @observableRef private accessor layers: readonly Layer[] = [];
  // Shells of phones tell of their back gesture themselves.
  private readonly backEntry = isNativeMobile() ? null : createBackEntry(appHistory, () => this.closeTopLayer());

  /** Returns what takes the layer away. */
  @action addLayer(layer: Layer): () => void {
    this.setLayers([...this.layers, layer]);
    return action(() => this.setLayers(this.layers.filter((other) => other !== layer)));
  }

  get hasLayers(): boolean {
    return this.layers.length > 0;
  }

  hasType(type: Layer["type"]): boolean {
    return this.layers.some((layer) => layer.type === type);
  }

  /** The element, and should it be gone by then, what had the focus before its layer opened. */
  getReturnTargets(element: HTMLElement): readonly HTMLElement[] {
    const layer = this.layers.findLast((other) => other.element?.contains(element));
    return [element, ...(layer?.returnTo ?? [])];
  }

  /** Whether `element` lies in that layer or in one that opened above it. */
  isAtOrAbove(layerElement: HTMLElement, element: Node): boolean {
    const index = this.layers.findIndex((layer) => layer.element === layerElement);
    return this.layers.slice(index).some((layer) => layer.element?.contains(element));
  }

  /** For Escape, and for the back action of a phone's shell. Tells whether there was anything to close. */
  closeTopLayer(): boolean {
    const top = this.layers.at(-1);
    top?.close();
    return top !== undefined;
  }

  /** Nothing that one account opened may lie over the next one's page. */
  closeAll(): void {
    cancelPendingOpenings();
    for (const layer of this.layers.toReversed()) layer.close();
  }

  private setLayers(layers: readonly Layer[]) {
    this.layers = layers;
    const topModal = layers.findLastIndex((layer) => layer.isModal);
    layers.forEach((layer, index) => {
      if (layer.element) layer.element.inert = index < topModal;
    });
    const page = document.getElementById("root");
    if (page) page.inert = topModal >= 0;

    // A history entry discards the Forward list, which is too much for a passing menu or popout.
    this.backEntry?.setWanted(layers.some(({ type }) => type === "modal" || type === "sheet"));

    // In the capture phase, so that the page below does not take the same Escape for itself.
    if (layers.length > 0) document.addEventListener("keydown", this.handleKeyDown, true);
    else document.removeEventListener("keydown", this.handleKeyDown, true);
  }

  private readonly handleKeyDown = (event: KeyboardEvent) => {
    const topModal = this.layers.findLastIndex((layer) => layer.isModal);
    // Menus have no stops for Tab, and say themselves what it does.
    if (event.key === "Tab" && topModal >= 0 && !this.hasType("contextmenu")) {
      keepTabInside(
        event,
        this.layers.slice(topModal).flatMap(({ element }) => element ?? []),
      );
    }
    if (event.key !== "Escape" || event.isComposing || !this.closeTopLayer()) return;
    event.preventDefault();
    event.stopPropagation();
  };
})();
