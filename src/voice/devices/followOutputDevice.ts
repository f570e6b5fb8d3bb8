import { autorun } from "mobx";
import { Logger } from "@/core/util/Logger";
import { VoiceSettingsStore } from "../settings/VoiceSettingsStore";
import { VoiceDevicePermissionStore } from "./VoiceDevicePermissionStore";

const log = new Logger("OutputDevice");

/** Makes a context play on the chosen speaker, or on the default one while the chosen one is unplugged. */
export function followOutputDevice(context: AudioContext & { setSinkId?(id: string): Promise<void> }): () => void {
  let current = "";
  return autorun(() => {
    const id = VoiceSettingsStore.outputDeviceId;
    const isPresent = id !== "default" && VoiceDevicePermissionStore.outputDevices.some((one) => one.deviceId === id);
    if (current === (isPresent ? id : "")) return;
    current = isPresent ? id : "";
    context.setSinkId?.(current).catch((error) => log.warn("Failed to switch the output device", error));
  });
}
