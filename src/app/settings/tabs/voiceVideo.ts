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
    { id: "audio", label: msg`Audio` },
    { id: "video", label: msg`Video` },
  ],
  search: [
    {
      section: "audio",
      label: msg`Input Device`,
      description: msg`Choose your microphone and its volume`,
      keywords: ["microphone", "mic", "input", "volume", "voice", "mic test"],
    },
    {
      section: "audio",
      label: msg`Output Device`,
      description: msg`Choose your speakers and their volume`,
      keywords: ["speakers", "headphones", "headset", "output", "volume"],
    },
    {
      section: "audio",
      label: msg`Input Mode`,
      description: msg`Transmit by voice or with a key`,
      keywords: ["push to talk", "push-to-talk", "ptt", "voice activity", "latching"],
    },
    {
      section: "audio",
      label: msg`Audio Processing`,
      description: msg`Reduce echo and background noise`,
      keywords: ["echo cancellation", "noise suppression", "auto gain control"],
    },
    {
      section: "audio",
      label: msg`Entrance Sound`,
      description: msg`Play your own sound when you join`,
      keywords: ["entrance sound", "join sound", "custom sound"],
    },
    {
      section: "video",
      label: msg`Camera`,
      description: msg`Choose your camera and its background`,
      keywords: ["camera", "webcam", "video", "background", "blur", "preview"],
    },
    {
      section: "video",
      label: msg`Video Quality`,
      description: msg`Set the resolution and frame rate`,
      keywords: ["resolution", "quality", "frame rate", "fps", "screen share", "stream"],
    },
  ],
};
