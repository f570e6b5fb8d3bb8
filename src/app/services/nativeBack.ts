import { LayerManager } from "@/uikit/layers/LayerManager";

/** Closes the top overlay on the phone shell's back action. Without an overlay, the shell handles the action. */
export function followNativeBack(): void {
  window.addEventListener("nembra:native-back", (event) => {
    if (LayerManager.closeTopLayer()) event.preventDefault();
  });
}
