import { t } from "@lingui/core/macro";
import { MicrophoneSlashIcon } from "@phosphor-icons/react/dist/csr/MicrophoneSlash";
import { SpeakerSlashIcon } from "@phosphor-icons/react/dist/csr/SpeakerSlash";
import { VideoCameraSlashIcon } from "@phosphor-icons/react/dist/csr/VideoCameraSlash";
import { observer } from "mobx-react-lite";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { moveConnections } from "@/voice/moderation";
import type { VoiceStateRecord } from "@/voice/state/VoiceStateManager";
import { setVoiceStateFieldForConnections } from "@/voice/VoiceStateActionCreators";
import { DisconnectMenuItem } from "./DisconnectMenuItem";
import { MoveToChannelSubmenu } from "./MoveToChannelSubmenu";

export const AllDevicesMenuItems = observer(function AllDevicesMenuItems({
  states,
  isSelf,
}: {
  states: readonly VoiceStateRecord[];
  isSelf: boolean;
}) {
  const ids = states.map((state) => state.connection_id);
  const areMuted = states.every((state) => state.self_mute);
  const areDeafened = states.every((state) => state.self_deaf);
  return (
    <>
      {isSelf && (
        <>
          <MenuItem
            icon={<MicrophoneSlashIcon weight="fill" />}
            onClick={() => setVoiceStateFieldForConnections(ids, "self_mute", !areMuted)}
          >
            {areMuted ? t`Unmute All Devices` : t`Mute All Devices`}
          </MenuItem>
          <MenuItem
            icon={<SpeakerSlashIcon weight="fill" />}
            onClick={() => setVoiceStateFieldForConnections(ids, "self_deaf", !areDeafened)}
          >
            {areDeafened ? t`Undeafen All Devices` : t`Deafen All Devices`}
          </MenuItem>
          <MenuItem
            icon={<VideoCameraSlashIcon weight="fill" />}
            onClick={() => setVoiceStateFieldForConnections(ids, "self_video", false)}
          >{t`Turn Off All Device Cameras`}</MenuItem>
        </>
      )}
      <MoveToChannelSubmenu
        label={t`Move All Devices To...`}
        from={states[0]!}
        onMove={(channelId) => moveConnections(states, channelId)}
      />
      <DisconnectMenuItem states={states}>{t`Disconnect All Devices`}</DisconnectMenuItem>
    </>
  );
});
