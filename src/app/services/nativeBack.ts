import { LayerManager } from "@/uikit/layers/LayerManager";

/** The back action of a phone's shell closes what lies above the page. With nothing there, it goes on to the shell. */
export function followNativeBack(): void {
  window.addEventListener("nembra:native-back", (event) => {
    if (LayerManager.closeTopLayer()) event.preventDefault();
  });
}
