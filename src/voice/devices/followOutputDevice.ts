import { autorun } from "mobx";
import { Logger } from "@/core/util/Logger";
import { VoiceSettingsStore } from "../settings/VoiceSettingsStore";
import { VoiceDevicePermissionStore } from "./VoiceDevicePermissionStore";

const log = new Logger("OutputDevice");

/** Returns the chosen speaker's id, or "" for the default one, also while the chosen one is unplugged. */
export function getOutputDeviceId(): string {
  const id = VoiceSettingsStore.outputDeviceId;
  const isPresent = VoiceDevicePermissionStore.outputDevices.some((one) => one.deviceId === id);
  return isPresent && id !== "default" ? id : "";
}

/** Makes a context play on the chosen speaker, or on the default one while the chosen one is unplugged. */
export function followOutputDevice(context: AudioContext & { setSinkId?(id: string): Promise<void> }): () => void {
  async function playOn(id: string) {
    await context.setSinkId?.(id);
    // Chromium suspends a context whose speaker is unplugged. If `resume` is called before there is another speaker, the
    // context can't resume until the next `suspend`.
    if (context.state !== "suspended") return;
    await context.suspend();
    await context.resume();
  }
  // Also runs whenever a speaker is plugged in or out.
  return autorun(() => {
    playOn(getOutputDeviceId()).catch((error) => log.warn("Failed to switch the output device", error));
  });
}
