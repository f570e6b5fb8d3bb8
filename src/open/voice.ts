import { menu } from "@/uikit/menus/opener";
import { modal } from "@/uikit/modals/opener";
import { sheet } from "@/uikit/sheets/opener";

export const openVoiceParticipantMenu = menu(() => import("@/app/menus/voice/VoiceParticipantMenu"));
export const openVoiceDeviceMenu = menu(() => import("@/features/voice/menus/VoiceDeviceMenu"));

export const openCameraPreview = modal(() => import("@/features/voice/camera/CameraPreviewModal"), {
  key: "camera-preview",
});
export const openScreenShareSettings = modal(() => import("@/features/voice/share/ScreenShareSettingsModal"), {
  key: "screen-share-settings",
});
export const openInputMonitoringPrompt = modal(() => import("@/features/voice/settings/InputMonitoringPrompt"), {
  key: "input-monitoring",
});
export const openCallSheet = sheet(() => import("@/features/voice/strip/CallSheet"), { key: "call-sheet" });
