import { autorun } from "mobx";
import { Logger } from "@/core/util/Logger";
import { VoiceSettingsStore } from "../settings/VoiceSettingsStore";
import { resumeAfterFailure } from "./resumeAfterFailure";
import { VoiceDevicePermissionStore } from "./VoiceDevicePermissionStore";

const log = new Logger("OutputDevice");

/** Returns the chosen speaker's id, or "" for the default one, also while the chosen one is unplugged. */
export function getOutputDeviceId(): string {
  const id = VoiceSettingsStore.outputDeviceId;
  const isPresent = id !== "default" && VoiceDevicePermissionStore.outputDevices.some((one) => one.deviceId === id);
  return isPresent ? id : "";
}

/** Makes a context play on the chosen speaker, or on the default one while the chosen one is unplugged. */
export function followOutputDevice(context: AudioContext & { setSinkId?(id: string): Promise<void> }): () => void {
  let current = "";
  resumeAfterFailure(context);
  return autorun(() => {
    const id = getOutputDeviceId();
    if (current === id) return;
    current = id;
    context.setSinkId?.(current).catch((error) => log.warn("Failed to switch the output device", error));
  });
}
