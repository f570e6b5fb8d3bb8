import { reaction, runInAction } from "mobx";
import { AppStorage } from "@/core/storage/AppStorage";
import { persistStore } from "@/core/storage/persistStore";
import { Volume } from "./Volume";

const VOLUME_KEY = "Nembra:media-player:volume";
const MUTED_KEY = "Nembra:media-player:muted";

export const VideoVolumeStore = new Volume();
persistStore(VideoVolumeStore, "VideoVolumeStore", ["volume", "isMuted"], { byWindow: true });

/** The volume of the viewer's audio player. */
export const AudioVolumeStore = new Volume();
persistStore(AudioVolumeStore, "AudioVolumeStore", ["volume", "isMuted"], { byWindow: true });

/** The volume of the audio players in messages. */
export const InlineAudioVolumeStore = new Volume();
runInAction(() => {
  InlineAudioVolumeStore.volume = Number.parseFloat(AppStorage.getItem(VOLUME_KEY) ?? "1");
  InlineAudioVolumeStore.isMuted = AppStorage.getItem(MUTED_KEY) === "true";
});
reaction(
  () => [InlineAudioVolumeStore.volume, InlineAudioVolumeStore.isMuted],
  ([volume, isMuted]) => {
    AppStorage.setItem(VOLUME_KEY, String(volume));
    AppStorage.setItem(MUTED_KEY, String(isMuted));
  },
);
