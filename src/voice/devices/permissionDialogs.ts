import { t } from "@lingui/core/macro";
import { isDesktopShell, isMacShell } from "@/core/shell/platformFlags";
import { openConfirm } from "@/uikit/modals/dialogs";
import { type MediaKind, openDesktopPermissionSettings } from "./DesktopPermissions";

const texts = (): Record<MediaKind, { title: string; mac: string; desktop?: string; browser?: string }> => ({
  microphone: {
    title: t`Microphone Permission Required`,
    mac: t`Nembra needs access to your microphone. Open System Settings → Privacy & Security → Microphone, allow Nembra, and then restart the app.`,
    desktop: t`Nembra needs access to your microphone. Allow microphone access in your operating system privacy settings and restart the app.`,
    browser: t`Nembra needs access to your microphone to enable voice chat. Please grant microphone permission in your browser settings and try again.`,
  },
  camera: {
    title: t`Camera Permission Required`,
    mac: t`Nembra needs access to your camera. Open System Settings → Privacy & Security → Camera, allow Nembra, and then restart the app.`,
    desktop: t`Nembra needs access to your camera. Allow camera access in your operating system privacy settings and restart the app.`,
    browser: t`Nembra needs access to your camera to enable video chat. Please grant camera permission in your browser settings and try again.`,
  },
  // Only macOS has this permission.
  screen: {
    title: t`Screen Recording Permission Required`,
    mac: t`Nembra needs access to screen recording. Open System Settings → Privacy & Security → Screen Recording, allow Nembra, and then try again.`,
  },
});

/** Tells the user where to allow a refused microphone, camera or screen recording. */
export function showPermissionDialog(kind: MediaKind, error?: unknown): Promise<void> {
  const { title, mac, desktop, browser } = texts()[kind];
  // Chromium's message if the operating system refuses the browser itself. The browser's settings can't change that.
  const isForSystem = isDesktopShell || String(error).includes("denied by system");
  return openConfirm({
    title,
    primaryVariant: "primary",
    ...(isMacShell
      ? {
          description: mac,
          primaryText: t`Open Settings`,
          secondaryText: t`Close`,
          onPrimary: () => openDesktopPermissionSettings(kind),
        }
      : { description: isForSystem ? desktop : browser, primaryText: t`Understood`, onPrimary() {} }),
  });
}
