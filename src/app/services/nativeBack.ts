import { LayerManager } from "@/uikit/layers/LayerManager";

/** The phone shell's back action closes the top overlay; without one, the shell handles it. */
export function followNativeBack(): void {
  window.addEventListener("nembra:native-back", (event) => {
    if (LayerManager.closeTopLayer()) event.preventDefault();
  });
}
