import { action, observableRef } from "mobx";

import { isNativeMobile } from "@/core/shell/NativeUtils";
import { appHistory } from "@/router/history";
import { cancelPendingOpenings } from "../util/loadComponent";
import { createBackEntry } from "./backEntry";
import { keepTabInside } from "./tabbable";

export interface Layer {
  type: "modal" | "sheet" | "popout" | "contextmenu" | "field";
  /** Absent for layers without a surface, such as an inline edit that Escape cancels. */
  element?: HTMLElement;
  /** Makes everything below it inert. */
  isModal?: boolean;
  /** Where the focus goes afterwards: the first of them that is still on the page. */
  returnTo?: readonly HTMLElement[];
  close: () => void;
}

/** The stack of open overlays. Escape and Back close the top one. */
export const LayerManager = new (class LayerManager {
  @observableRef private accessor layers: readonly Layer[] = [];
  // Phone shells report their back gesture by an event instead.
  private readonly backEntry = isNativeMobile() ? null : createBackEntry(appHistory, () => this.closeTopLayer());

  /** Returns a function that removes the layer. */
  @action addLayer(layer: Layer): () => void {
    this.setLayers([...this.layers, layer]);
    return action(() => this.setLayers(this.layers.filter((other) => other !== layer)));
  }

  get hasLayers(): boolean {
    return this.layers.length > 0;
  }

  /** Whether a dialog or sheet hides what the page shows. Menus and popouts leave it readable. */
  get isPageCovered(): boolean {
    return this.hasType("modal") || this.hasType("sheet");
  }

  hasType(type: Layer["type"]): boolean {
    return this.layers.some((layer) => layer.type === type);
  }

  /** Focus targets in order of preference: the element, then those of the layer that contains it. */
  getReturnTargets(element: HTMLElement): readonly HTMLElement[] {
    const layer = this.layers.findLast((other) => other.element?.contains(element));
    return [element, ...(layer?.returnTo ?? [])];
  }

  /** Whether `element` lies in that layer or in one that opened above it. */
  isAtOrAbove(layerElement: HTMLElement, element: Node): boolean {
    const index = this.layers.findIndex((layer) => layer.element === layerElement);
    return this.layers.slice(index).some((layer) => layer.element?.contains(element));
  }

  /** For Escape and the phone shell's back action. Returns whether there was a layer. */
  closeTopLayer(): boolean {
    const top = this.layers.at(-1);
    top?.close();
    return top !== undefined;
  }

  /** Called on sign-out, so that no overlay survives into the next account. */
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
    // Menus handle Tab themselves.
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
