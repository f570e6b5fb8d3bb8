import { t } from "@lingui/core/macro";
import { CaretUpIcon } from "@phosphor-icons/react/dist/csr/CaretUp";
import { DotsThreeOutlineIcon } from "@phosphor-icons/react/dist/csr/DotsThreeOutline";
import { HeadphonesIcon } from "@phosphor-icons/react/dist/csr/Headphones";
import { MicrophoneIcon } from "@phosphor-icons/react/dist/csr/Microphone";
import { MicrophoneSlashIcon } from "@phosphor-icons/react/dist/csr/MicrophoneSlash";
import { MonitorArrowUpIcon } from "@phosphor-icons/react/dist/csr/MonitorArrowUp";
import { PhoneDisconnectIcon } from "@phosphor-icons/react/dist/csr/PhoneDisconnect";
import { SpeakerSlashIcon } from "@phosphor-icons/react/dist/csr/SpeakerSlash";
import { VideoCameraIcon } from "@phosphor-icons/react/dist/csr/VideoCamera";
import { VideoCameraSlashIcon } from "@phosphor-icons/react/dist/csr/VideoCameraSlash";
import { observer } from "mobx-react-lite";
import type { KeybindAction } from "@/core/keybinds/keybindCatalog";
import { KeybindTooltipContent } from "@/uikit/keybinds/KeybindTooltipContent";
import type { OpeningEvent } from "@/uikit/menus/openContextMenu";
import { menu } from "@/uikit/menus/opener";
import { leaveCall } from "@/voice/calls/CallActionCreators";
import { type AudioControl, describeDeafen, describeMute } from "@/voice/describeAudioControls";
import { LocalVoiceStateStore } from "@/voice/state/LocalVoiceStateStore";
import { toggleSelfDeaf, toggleSelfMute } from "@/voice/VoiceStateActionCreators";
import { toggleCamera, toggleScreenShare } from "@/voice/videoToggles";
import { ControlButton } from "./ControlButton";
import styles from "./VoiceControlBar.module.css";

const openAudioMenu = menu(() => import("../menus/VoiceAudioSettingsMenu"));
const openCameraMenu = menu(() => import("../menus/VoiceCameraSettingsMenu"));
const openOptionsMenu = menu(() => import("../menus/CallViewOptionsMenu"));

const showAudioMenu = (event: OpeningEvent) => void openAudioMenu(event, undefined, { title: t`Audio Settings` });

const audioProps = ({ isOff, isLocked, label, tooltip = label }: AudioControl, action: KeybindAction) => ({
  name: label,
  tooltip: isLocked ? tooltip : <KeybindTooltipContent label={tooltip} action={action} />,
  look: isOff ? ("off" as const) : undefined,
  disabled: isLocked,
  "data-ends-sending": !isOff || undefined,
  onContextMenu: showAudioMenu,
});

export const VoiceControlBar = observer(function VoiceControlBar() {
  const [mute, deafen] = [describeMute(), describeDeafen()];
  const { selfVideo, selfStream, canStream } = LocalVoiceStateStore;
  const videoProps = canStream
    ? {}
    : { disabled: true, tooltip: t`You don't have permission to use video in this channel.` };

  return (
    <div className={styles.bar} role="toolbar" aria-label={t`Call controls`}>
      <div className={styles.pair}>
        <ControlButton
          {...audioProps(mute, "toggle_mute")}
          icon={mute.isOff ? MicrophoneSlashIcon : MicrophoneIcon}
          onClick={() => void toggleSelfMute()}
        />
        <ControlButton look="caret" icon={CaretUpIcon} name={t`Audio Settings`} onClick={showAudioMenu} />
      </div>
      <ControlButton
        {...audioProps(deafen, "toggle_deafen")}
        icon={deafen.isOff ? SpeakerSlashIcon : HeadphonesIcon}
        onClick={toggleSelfDeaf}
      />
      <div className={styles.pair}>
        <ControlButton
          {...videoProps}
          look={selfVideo ? "on" : undefined}
          icon={selfVideo ? VideoCameraIcon : VideoCameraSlashIcon}
          name={selfVideo ? t`Turn Off Camera` : t`Turn On Camera`}
          data-ends-sending={selfVideo || undefined}
          onClick={toggleCamera}
        />
        <ControlButton
          look="caret"
          icon={CaretUpIcon}
          name={t`Camera Settings`}
          onClick={(event) => void openCameraMenu(event, undefined, { title: t`Camera Settings` })}
        />
      </div>
      <ControlButton
        {...videoProps}
        look={selfStream ? "on" : undefined}
        icon={MonitorArrowUpIcon}
        name={selfStream ? t`Stop Sharing` : t`Share Your Screen`}
        data-ends-sending={selfStream || undefined}
        onClick={toggleScreenShare}
      />
      <ControlButton
        icon={DotsThreeOutlineIcon}
        name={t`More options`}
        onClick={(event) => void openOptionsMenu(event, undefined, { title: t`More options` })}
      />
      <ControlButton
        look="disconnect"
        icon={PhoneDisconnectIcon}
        name={t`Disconnect`}
        data-ends-sending
        onClick={leaveCall}
      />
    </div>
  );
});
