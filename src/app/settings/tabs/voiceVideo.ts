import { msg } from "@lingui/core/macro";
import { MicrophoneIcon } from "@phosphor-icons/react/dist/csr/Microphone";
import { settingsPage } from "@/uikit/settings/SettingsTab";
import type { UserSettingsTab } from "../UserSettingsTab";

export const voiceVideo: UserSettingsTab = {
  type: "voice_video",
  category: "app_settings",
  label: msg`Audio & Video`,
  icon: MicrophoneIcon,
  ...settingsPage(() => import("@/features/voice/settings/VoiceVideoTab")),
  sections: [
    { id: "voice", label: msg`Audio` },
    { id: "video", label: msg`Video` },
  ],
  search: [
    {
      section: "voice",
      label: msg`Input Device`,
      description: msg`Choose your microphone and its volume`,
      keywords: ["microphone", "mic", "input", "volume", "voice", "mic test", "device alerts"],
    },
    {
      section: "voice",
      label: msg`Output Device`,
      description: msg`Choose your speakers and their volume`,
      keywords: ["speakers", "headphones", "headset", "output", "volume"],
    },
    {
      section: "voice",
      label: msg`Volume`,
      control: msg`Input Volume`,
      description: msg`Change the input and output volume`,
      keywords: ["volume", "loudness", "louder", "quieter", "level"],
    },
    {
      section: "voice",
      label: msg`Push to Talk`,
      control: msg`Push-to-Talk`,
      description: msg`Configure push to talk`,
      keywords: ["push to talk", "ptt", "voice activation", "keybind"],
    },
    {
      section: "voice",
      label: msg`Push to Talk Key`,
      control: msg`Input Mode`,
      description: msg`Change the key that you hold to talk`,
      keywords: ["push-to-talk", "ptt", "keybind", "hotkey", "shortcut", "latching"],
    },
    {
      section: "voice",
      label: msg`Input Mode`,
      description: msg`Transmit by voice or with a key`,
      keywords: ["input mode", "voice activity", "transmit"],
    },
    {
      section: "voice",
      label: msg`Noise Suppression`,
      description: msg`Reduce echo and background noise`,
      keywords: ["noise suppression", "noise", "filter", "audio processing"],
    },
    {
      section: "voice",
      label: msg`Echo Cancellation`,
      description: msg`Reduce echo and background noise`,
      keywords: ["echo cancellation", "echo", "feedback", "audio processing"],
    },
    {
      section: "voice",
      label: msg`Auto Gain Control`,
      description: msg`Keep your voice at an even volume`,
      keywords: ["auto gain control", "agc", "gain", "audio processing"],
    },
    {
      section: "voice",
      label: msg`Entrance Sound`,
      description: msg`Play your own sound when you join`,
      keywords: ["entrance sound", "join sound", "custom sound"],
    },
    {
      section: "video",
      label: msg`Camera`,
      description: msg`Choose your camera and its background`,
      keywords: ["camera", "webcam", "video", "background", "blur"],
    },
    {
      section: "video",
      label: msg`Video Preview`,
      control: msg`Start Camera Test & Configure Effects`,
      description: msg`See yourself before others do`,
      keywords: ["preview", "test camera", "webcam", "video"],
    },
    {
      section: "video",
      label: msg`Video Quality`,
      control: msg`Camera Quality`,
      description: msg`Set the resolution and frame rate`,
      keywords: ["resolution", "quality", "frame rate", "fps", "screen share", "stream"],
    },
  ],
};
