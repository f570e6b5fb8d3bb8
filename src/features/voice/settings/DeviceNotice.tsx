import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { isDesktopShell } from "@/core/shell/platformFlags";
import { Button } from "@/uikit/buttons/Button";
import { WarningAlert } from "@/uikit/indicators/WarningAlert";
import { type DeviceKind, requestPermissionFor } from "@/voice/devices/capture";
import { MediaPermissionStore } from "@/voice/devices/MediaPermissionStore";

function describe(kind: DeviceKind, isDenied: boolean) {
  if (kind === "camera") {
    const text = isDenied
      ? t`Allow Nembra to access your camera in System Settings → Privacy & Security → Camera to preview and select devices.`
      : t`Nembra needs access to your camera before we can list it here.`;
    return { title: t`No cameras detected`, text, button: t`Allow Camera` };
  }
  const denied = isDesktopShell
    ? t`Allow Nembra to access your microphone in System Settings → Privacy & Security → Microphone.`
    : t`Allow Nembra to access your microphone. Check your browser address bar or settings to enable permissions.`;
  return {
    title: t`No microphones detected`,
    text: isDenied ? denied : t`Nembra needs access to list the available microphones and speakers.`,
    button: t`Allow Microphone`,
  };
}

/** Asks for the permission without which devices can't be listed. */
export const DeviceNotice = observer(function DeviceNotice({ kind }: { kind: DeviceKind }) {
  if (MediaPermissionStore.isGranted(kind)) return null;
  const { title, text, button } = describe(kind, MediaPermissionStore.isExplicitlyDenied(kind));
  return (
    <WarningAlert
      title={title}
      actions={
        <Button variant="secondary" compact fitContent onClick={() => void requestPermissionFor(kind)}>
          {button}
        </Button>
      }
    >
      {text}
    </WarningAlert>
  );
});
