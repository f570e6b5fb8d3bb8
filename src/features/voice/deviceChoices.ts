import { t } from "@lingui/core/macro";
import {
  hasDeviceLabels,
  resolveDeviceId,
  VoiceDevicePermissionStore,
} from "@/voice/devices/VoiceDevicePermissionStore";
import { updateVoiceSettings, VoiceSettingsStore } from "@/voice/settings/VoiceSettingsStore";

const KINDS = {
  input: {
    list: "inputDevices",
    setting: "inputDeviceId",
    fallback: (shortDeviceId: string) => t`Microphone ${shortDeviceId}`,
  },
  output: {
    list: "outputDevices",
    setting: "outputDeviceId",
    fallback: (shortDeviceId: string) => t`Speaker ${shortDeviceId}`,
  },
  video: {
    list: "videoDevices",
    setting: "videoDeviceId",
    fallback: (shortDeviceId: string) => t`Camera ${shortDeviceId}`,
  },
} as const;

export type DeviceChoiceKind = keyof typeof KINDS;

/** Returns the choices for a kind of device. Without permission, devices have no names, and only "Default" is left. */
export function getDeviceChoices(kind: DeviceChoiceKind) {
  const { list, setting, fallback } = KINDS[kind];
  const devices = VoiceDevicePermissionStore[list];
  if (!hasDeviceLabels(devices))
    return { options: [{ value: "default", label: t`Default` }], value: "default", onChange(_: string) {} };
  return {
    options: devices.map(({ deviceId, label }) => ({
      value: deviceId,
      label: label.trim() || fallback(deviceId.slice(0, 8)),
    })),
    value: resolveDeviceId(VoiceSettingsStore[setting], devices),
    onChange: (deviceId: string) => updateVoiceSettings({ [setting]: deviceId }),
  };
}
