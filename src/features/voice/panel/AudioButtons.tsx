import { HeadphonesIcon } from "@phosphor-icons/react/dist/csr/Headphones";
import { MicrophoneIcon } from "@phosphor-icons/react/dist/csr/Microphone";
import { MicrophoneSlashIcon } from "@phosphor-icons/react/dist/csr/MicrophoneSlash";
import { SpeakerSlashIcon } from "@phosphor-icons/react/dist/csr/SpeakerSlash";
import { observer } from "mobx-react-lite";
import { openVoiceDeviceMenu } from "@/open/voice";
import { KeybindTooltipContent } from "@/uikit/keybinds/KeybindTooltipContent";
import { type AudioControl, describeDeafen, describeMute } from "@/voice/describeAudioControls";
import { toggleSelfDeaf, toggleSelfMute } from "@/voice/VoiceStateActionCreators";
import { PanelButton } from "./PanelButton";

// @icon-weights fill

const toProps = (
  { isOff, isLocked, label, tooltip = label }: AudioControl,
  action: "toggle_mute" | "toggle_deafen",
) => ({
  label,
  tooltip: isLocked ? tooltip : <KeybindTooltipContent label={tooltip} action={action} />,
  tone: isOff ? ("off" as const) : undefined,
  disabled: isLocked,
  "data-ends-sending": !isOff || undefined,
});

/** Mute and deafen, beside the user's name. */
export const AudioButtons = observer(function AudioButtons() {
  const [mute, deafen] = [describeMute(), describeDeafen()];
  return (
    <>
      <PanelButton
        {...toProps(mute, "toggle_mute")}
        Icon={mute.isOff ? MicrophoneSlashIcon : MicrophoneIcon}
        onClick={() => void toggleSelfMute()}
        onContextMenu={(event) => void openVoiceDeviceMenu(event, { kind: "input" })}
      />
      <PanelButton
        {...toProps(deafen, "toggle_deafen")}
        Icon={deafen.isOff ? SpeakerSlashIcon : HeadphonesIcon}
        onClick={toggleSelfDeaf}
        onContextMenu={(event) => void openVoiceDeviceMenu(event, { kind: "output" })}
      />
    </>
  );
});
