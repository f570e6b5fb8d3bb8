import { t } from "@lingui/core/macro";
import { MonitorIcon } from "@phosphor-icons/react/dist/csr/Monitor";
import { VideoCameraIcon } from "@phosphor-icons/react/dist/csr/VideoCamera";
import { VideoCameraSlashIcon } from "@phosphor-icons/react/dist/csr/VideoCameraSlash";
import { observer } from "mobx-react-lite";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";
import { LocalVoiceStateStore } from "@/voice/state/LocalVoiceStateStore";
import { toggleCamera, toggleScreenShare } from "@/voice/videoToggles";
import { PanelButton } from "./PanelButton";
import styles from "./VoicePanel.module.css";

export const VoiceConnectionMediaButtons = observer(function VoiceConnectionMediaButtons() {
  const { selfVideo, selfStream, canStream } = LocalVoiceStateStore;
  const noPermission = canStream ? undefined : t`You don't have permission to use video in this channel.`;
  const obstacle = MediaEngineFacade.room ? noPermission : t`Please wait for connection...`;
  const common = { className: styles.mediaButton, disabled: obstacle !== undefined, tooltip: obstacle };

  return (
    <>
      <PanelButton
        {...common}
        Icon={selfVideo ? VideoCameraIcon : VideoCameraSlashIcon}
        label={selfVideo ? t`Turn Off Camera` : t`Turn On Camera`}
        tone={selfVideo ? "on" : undefined}
        data-ends-sending={selfVideo || undefined}
        onClick={toggleCamera}
      />
      <PanelButton
        {...common}
        Icon={MonitorIcon}
        label={selfStream ? t`Stop Sharing` : t`Share Your Screen`}
        tone={selfStream ? "on" : undefined}
        data-ends-sending={selfStream || undefined}
        onClick={toggleScreenShare}
      />
    </>
  );
});
