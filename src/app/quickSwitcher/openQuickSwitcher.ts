import { LayerManager } from "@/uikit/layers/LayerManager";
import { ModalStore } from "@/uikit/modals/ModalStore";
import { loadToOpen } from "@/uikit/util/loading";

const KEY = "quick-switcher";

let loaded: typeof import("./showQuickSwitcher") | undefined;

async function load() {
  loaded = await import("./showQuickSwitcher");
  return loaded;
}

/** A failure is reported on opening. */
export const preloadQuickSwitcher = () => void load().catch(() => {});

export async function openQuickSwitcher(): Promise<void> {
  const module = loaded ?? (await loadToOpen(load));
  module?.showQuickSwitcher(KEY);
}

/** It doesn't open over a dialog, which would hide the destination. */
export const canToggleQuickSwitcher = () => ModalStore.hasModal(KEY) || !LayerManager.isPageCovered;

export function toggleQuickSwitcher(): void {
  if (ModalStore.hasModal(KEY)) ModalStore.pop(KEY);
  else void openQuickSwitcher();
}
