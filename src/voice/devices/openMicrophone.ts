import { autorun } from "mobx";
import { VoiceSettingsStore } from "../settings/VoiceSettingsStore";
import { type Capture, captureDevice } from "./capture";
import { hasDeviceLabels, VoiceDevicePermissionStore } from "./VoiceDevicePermissionStore";

/** Returns the chosen microphone's id, or "default" while that microphone is unplugged. */
function getInputDeviceId(): string {
  const { inputDeviceId } = VoiceSettingsStore;
  const { inputDevices } = VoiceDevicePermissionStore;
  // Without labels, the list doesn't say which devices are connected.
  const isThere = !hasDeviceLabels(inputDevices) || inputDevices.some(({ deviceId }) => deviceId === inputDeviceId);
  return isThere ? inputDeviceId : "default";
}

/** Returns the microphone settings that take effect only when the microphone is opened again. */
export function getMicrophoneOptions() {
  const { inputVolume, echoCancellation, noiseSuppression, autoGainControl } = VoiceSettingsStore;
  const inputDeviceId = getInputDeviceId();
  return { inputDeviceId, needsGain: inputVolume < 100, echoCancellation, noiseSuppression, autoGainControl };
}

/** Opens the microphone as the others hear it: the chosen device and processing, at the input volume. */
export async function openMicrophone(options = getMicrophoneOptions()): Promise<Capture> {
  const { inputDeviceId, needsGain, ...processing } = options;
  const source = await captureDevice("microphone", inputDeviceId, processing);
  if (!needsGain) return { track: source, source, stop: () => source.stop() };

  // Without a speaker of its own, the context doesn't stop when the speaker is unplugged.
  const context = new AudioContext({ sinkId: { type: "none" } } as AudioContextOptions);
  const gain = new GainNode(context);
  const output = new MediaStreamAudioDestinationNode(context, { channelCount: 1 });
  context
    .createMediaStreamSource(new MediaStream([source]))
    .connect(gain)
    .connect(output);
  const stopFollowing = autorun(() => {
    gain.gain.value = VoiceSettingsStore.inputVolume / 100;
  });
  const track = output.stream.getAudioTracks()[0]!;
  return {
    track,
    source,
    stop() {
      stopFollowing();
      source.stop();
      track.stop();
      if (context.state !== "closed") void context.close();
    },
  };
}
