import { t } from "@lingui/core/macro";
import { MonitorIcon } from "@phosphor-icons/react/dist/csr/Monitor";
import { VideoCameraSlashIcon } from "@phosphor-icons/react/dist/csr/VideoCameraSlash";
import { observer } from "mobx-react-lite";
import { ME } from "@/core/api/constants";
import { VoiceSettingsMenuItem } from "@/features/voice/menus/VoiceSettingsMenuItem";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { MenuItemCheckbox } from "@/uikit/menus/MenuItemCheckbox";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";
import { moveConnection } from "@/voice/moderation";
import { LocalVoiceStateStore } from "@/voice/state/LocalVoiceStateStore";
import type { VoiceStateRecord } from "@/voice/state/VoiceStateManager";
import { setVoiceStateFieldForConnections, toggleSelfMute } from "@/voice/VoiceStateActionCreators";
import { CopyDeviceIdMenuItem } from "./CopyDeviceIdMenuItem";
import { DisconnectMenuItem } from "./DisconnectMenuItem";
import { MoveToChannelSubmenu } from "./MoveToChannelSubmenu";

/**
 * The entries for one of the user's own connections. Their labels say "Device" if the user has several connections or
 * if this one belongs to another window.
 */
export const OwnDeviceMenuItems = observer(function OwnDeviceMenuItems({
  state,
  isGroupedItem,
}: {
  state: VoiceStateRecord;
  isGroupedItem: boolean;
}) {
  const id = state.connection_id;
  const isHere = id === MediaEngineFacade.connectionId;
  const isDevice = isGroupedItem || !isHere;
  const turnOff = (field: "self_video" | "self_stream") => () => setVoiceStateFieldForConnections([id], field, false);

  return (
    <>
      <MenuItemCheckbox
        checked={isHere ? LocalVoiceStateStore.selfMute : state.self_mute}
        onChange={(isOn) =>
          void (isHere ? toggleSelfMute() : setVoiceStateFieldForConnections([id], "self_mute", isOn))
        }
      >
        {isDevice ? t`Mute Device` : t`Mute`}
      </MenuItemCheckbox>
      <MenuItemCheckbox
        checked={isHere ? LocalVoiceStateStore.selfDeaf : state.self_deaf}
        onChange={(isOn) => setVoiceStateFieldForConnections([id], "self_deaf", isOn)}
      >
        {isDevice ? t`Deafen Device` : t`Deafen`}
      </MenuItemCheckbox>
      {state.self_video && (
        <MenuItem icon={<VideoCameraSlashIcon weight="fill" />} onClick={turnOff("self_video")}>
          {isDevice ? t`Turn Off Device Camera` : t`Turn Off Camera`}
        </MenuItem>
      )}
      {state.self_stream && (
        <MenuItem icon={<MonitorIcon weight="fill" />} onClick={turnOff("self_stream")}>
          {isDevice ? t`Turn Off Device Stream` : t`Turn Off Stream`}
        </MenuItem>
      )}
      {isDevice ? (
        <>
          <CopyDeviceIdMenuItem connectionId={id} />
          <MoveToChannelSubmenu
            label={t`Move Device To...`}
            from={state}
            onMove={(channelId) => moveConnection(state, channelId)}
          />
        </>
      ) : (
        <VoiceSettingsMenuItem>{t`Voice & Video Settings`}</VoiceSettingsMenuItem>
      )}
      {state.guild_id !== ME && (
        <DisconnectMenuItem states={[state]}>{isDevice ? t`Disconnect Device` : t`Disconnect`}</DisconnectMenuItem>
      )}
    </>
  );
});
