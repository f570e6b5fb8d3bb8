import { DesktopIcon } from "@phosphor-icons/react/dist/csr/Desktop";
import { DeviceMobileIcon } from "@phosphor-icons/react/dist/csr/DeviceMobile";
import { observer } from "mobx-react-lite";
import { openVoiceParticipantMenu } from "@/open/voice";
import type { UserRecord } from "@/stores/users/UserRecord";
import { NavRow } from "@/uikit/layout/NavRow";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";
import type { VoiceStateRecord } from "@/voice/state/VoiceStateManager";
import { getVoiceFlags } from "./getVoiceFlags";
import styles from "./VoiceParticipants.module.css";
import { VoiceStateIcons } from "./VoiceStateIcons";

/** One device of a user who is in the voice channel with several devices. */
export const VoiceDeviceItem = observer(function VoiceDeviceItem({
  user,
  state,
}: {
  user: UserRecord;
  state: VoiceStateRecord;
}) {
  return (
    <NavRow
      dragHandle={{ id: `${state.channel_id}/${user.id}/${state.connection_id}`, name: state.connection_id }}
      onMenu={(event) =>
        openVoiceParticipantMenu(event, {
          user,
          guildId: state.guild_id,
          connectionId: state.connection_id,
          isGroupedItem: true,
        })
      }
    >
      <Tooltip text={state.connection_id}>
        <div
          className={styles.participant}
          data-speaking={MediaEngineFacade.isSpeaking(state)}
          data-own={state.connection_id === MediaEngineFacade.connectionId}
        >
          {state.is_mobile ? <DeviceMobileIcon size={16} /> : <DesktopIcon size={16} />}
          <span dir="auto" className={styles.name}>
            {state.connection_id}
          </span>
        </div>
      </Tooltip>
      <VoiceStateIcons {...getVoiceFlags([state])} />
    </NavRow>
  );
});
