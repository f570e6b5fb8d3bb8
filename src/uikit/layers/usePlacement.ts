import type { ReferenceElement } from "@floating-ui/dom";
import { type RefObject, useLayoutEffect } from "react";
import { Logger } from "@/core/util/Logger";
import type { PlacementOptions } from "./placeElement";

export type { Placement } from "@floating-ui/dom";

let loaded: typeof import("./placeElement") | undefined;

/** Loads the positioning library, which the first paint doesn't need. Never rejects. */
async function loadPlacement(): Promise<void> {
  try {
    loaded = await import("./placeElement");
  } catch (error) {
    new Logger("Placement").warn("Failed to load", error);
  }
}

/** Positions a fixed element beside its anchor, inside the window. Sets `data-placement` and `--available-height`. */
export function usePlacement(
  anchor: ReferenceElement | null,
  floating: RefObject<HTMLElement | null>,
  { placement, offset, crossOffset, padding, arrowRef, follows }: PlacementOptions,
): void {
  useLayoutEffect(() => {
    const element = floating.current;
    if (!anchor || !element) return;
    Object.assign(element.style, { position: "fixed", left: "-9999px", top: "0", width: "max-content" });

    let isMounted = true;
    let stop: (() => void) | undefined;
    const place = () => {
      if (!isMounted) return;
      if (loaded)
        stop = loaded.placeElement(anchor, element, { placement, offset, crossOffset, padding, arrowRef, follows });
      // If the library couldn't be loaded, the element is centered in the window.
      else Object.assign(element.style, { left: "50%", top: "50%", translate: "-50% -50%" });
    };
    if (loaded) place();
    else void loadPlacement().then(place);
    return () => {
      isMounted = false;
      stop?.();
    };
  }, [anchor, floating, placement, offset, crossOffset, padding, arrowRef, follows]);
}
