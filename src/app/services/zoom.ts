import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { getDesktopBridge } from "@/core/shell/NativeUtils";

/** Applies the user's zoom level, and lets the desktop shell's menu change it. */
export function followZoom(): void {
  const bridge = getDesktopBridge();
  void AccessibilityStore.applyStoredZoom();
  bridge?.onZoomIn?.(() => void AccessibilityStore.adjustZoom(0.1));
  bridge?.onZoomOut?.(() => void AccessibilityStore.adjustZoom(-0.1));
  bridge?.onZoomReset?.(() => AccessibilityStore.updateSettings({ zoomLevel: 1 }));
}
