import { autorun } from "mobx";
import { captureDevice } from "@/voice/devices/capture";
import { followOutputDevice } from "@/voice/devices/followOutputDevice";
import { getMicrophoneOptions } from "@/voice/devices/openMicrophone";
import { VoiceSettingsStore } from "@/voice/settings/VoiceSettingsStore";
import { type MicLevels, measureLevels, SILENCE } from "./micLevel";

/** Plays the microphone on the chosen speaker and reports its level each frame, until the signal aborts. */
export async function runMicrophoneTest(
  signal: AbortSignal,
  onLevels: (levels: MicLevels) => void,
  onEnded: () => void,
): Promise<void> {
  const { inputDeviceId, needsGain: _, ...processing } = getMicrophoneOptions();
  const track = await captureDevice("microphone", inputDeviceId, processing);
  if (signal.aborted) return track.stop();
  signal.addEventListener("abort", () => track.stop());
  track.addEventListener("ended", onEnded, { signal });

  const context = new AudioContext();
  // The meter comes before the volumes, so that it also moves at volume 0.
  const analyser = new AnalyserNode(context, { fftSize: 2048, smoothingTimeConstant: 0.3 });
  const volume = new GainNode(context);
  context
    .createMediaStreamSource(new MediaStream([track]))
    .connect(analyser)
    .connect(volume)
    .connect(context.destination);
  const stopFollowingDevice = followOutputDevice(context);
  autorun(
    () => {
      volume.gain.value = (VoiceSettingsStore.inputVolume / 100) * (VoiceSettingsStore.outputVolume / 100);
    },
    { signal },
  );
  signal.addEventListener("abort", () => {
    stopFollowingDevice();
    void context.close();
  });

  const samples = new Float32Array(analyser.fftSize);
  let levels = SILENCE;
  function update(now: number) {
    if (signal.aborted) return;
    analyser.getFloatTimeDomainData(samples);
    levels = measureLevels(samples, levels, now);
    onLevels(levels);
    requestAnimationFrame(update);
  }
  requestAnimationFrame(update);
  await context.resume();
}
