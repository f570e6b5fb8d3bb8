import { action, observable } from "mobx";
import { persistStore } from "@/core/storage/persistStore";
import { clamp } from "@/core/util/clamp";
import { observableFields } from "@/core/util/observableFields";

export type CameraResolution = "low" | "medium" | "high";
export type ScreenShareResolution = CameraResolution | "ultra" | "4k";

export interface BackgroundImage {
  id: string;
  createdAt: number;
}

const defaults = () => ({
  inputDeviceId: "default",
  outputDeviceId: "default",
  videoDeviceId: "default",
  /** In percent. */
  inputVolume: 100,
  outputVolume: 100,
  echoCancellation: true,
  noiseSuppression: true,
  autoGainControl: true,
  cameraResolution: "medium" as CameraResolution,
  screenshareResolution: "medium" as ScreenShareResolution,
  videoFrameRate: 30,
  /** "none", "blur" or the id of one of `backgroundImages`. */
  backgroundImageId: "none",
  backgroundImages: [] as readonly BackgroundImage[],
  showMyOwnCamera: true,
  showNonVideoParticipants: true,
  showParticipantsCarousel: true,
});

export type VoiceSettings = ReturnType<typeof defaults>;
const FIELDS = Object.keys(defaults()) as (keyof VoiceSettings)[];

/** This device's voice and video settings. A running call follows them by itself. */
export const VoiceSettingsStore = new (class VoiceSettingsStore extends observableFields(defaults) {
  /** Stored for each account, so that the premium defaults apply when premium is gained and not at every start. */
  @observable accessor hasPremium = false;

  constructor() {
    super();
    persistStore(this, "VoiceSettingsStore", FIELDS);
    persistStore(this, "VoiceSettingsStore", ["hasPremium"], { byAccount: true });
  }

  /** The chosen quality, as far as this account may use it. The choice stays for the device's other accounts. */
  get quality(): Pick<VoiceSettings, "cameraResolution" | "screenshareResolution" | "videoFrameRate"> {
    const { cameraResolution, screenshareResolution, videoFrameRate, hasPremium } = this;
    if (hasPremium) return { cameraResolution, screenshareResolution, videoFrameRate };
    return {
      cameraResolution: cameraResolution === "high" ? "medium" : cameraResolution,
      screenshareResolution: screenshareResolution === "low" ? "low" : "medium",
      videoFrameRate: Math.min(videoFrameRate, 30),
    };
  }

  @action updateSettings(changes: Partial<VoiceSettings>): void {
    for (const field of FIELDS) Object.assign(this, { [field]: changes[field] ?? this[field] });
    if (!["low", "medium", "high"].includes(this.cameraResolution)) this.cameraResolution = "medium";
    const backgroundIds = ["none", "blur", ...this.backgroundImages.map(({ id }) => id)];
    if (!backgroundIds.includes(this.backgroundImageId)) this.backgroundImageId = "none";
    this.inputVolume = clamp(this.inputVolume, 0, 100);
    this.outputVolume = clamp(this.outputVolume, 0, 100);
    this.videoFrameRate = clamp(this.videoFrameRate, 15, 60);
  }

  @action setPremium(hasPremium: boolean): void {
    if (hasPremium && !this.hasPremium) {
      if (this.cameraResolution === "medium") this.cameraResolution = "high";
      if (this.screenshareResolution === "medium") this.screenshareResolution = "high";
    }
    this.hasPremium = hasPremium;
  }
})();

export const updateVoiceSettings = (changes: Partial<VoiceSettings>): void =>
  VoiceSettingsStore.updateSettings(changes);
