import { plural, t } from "@lingui/core/macro";
import { CaretDownIcon } from "@phosphor-icons/react/dist/csr/CaretDown";
import { CaretUpIcon } from "@phosphor-icons/react/dist/csr/CaretUp";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import type { UserRecord } from "@/stores/users/UserRecord";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import type { VoiceStateRecord } from "@/voice/state/VoiceStateManager";
import { VoiceDeviceItem } from "./VoiceDeviceItem";
import { VoiceParticipantItem } from "./VoiceParticipantItem";
import styles from "./VoiceParticipants.module.css";

/** A user who is in the voice channel with several devices: one row, which expands into a row for each device. */
export const GroupedVoiceParticipant = observer(function GroupedVoiceParticipant({
  user,
  states,
}: {
  user: UserRecord;
  states: readonly VoiceStateRecord[];
}) {
  const [isExpanded, setIsExpanded] = useState(false);
  const connectionCount = states.length;
  const toggleLabel = isExpanded ? t`Collapse devices` : t`Expand devices`;

  return (
    <>
      <VoiceParticipantItem user={user} state={states[0]!} states={states}>
        <Tooltip text={plural(connectionCount, { one: "# device", other: "# devices" })}>
          <span className={styles.count}>({connectionCount})</span>
        </Tooltip>
        <Tooltip text={toggleLabel}>
          <button
            type="button"
            className={styles.toggle}
            aria-label={toggleLabel}
            aria-expanded={isExpanded}
            onClick={() => setIsExpanded(!isExpanded)}
          >
            {isExpanded ? <CaretUpIcon size={14} weight="bold" /> : <CaretDownIcon size={14} weight="bold" />}
          </button>
        </Tooltip>
      </VoiceParticipantItem>
      {isExpanded && (
        <ul className={styles.devices}>
          {states
            .toSorted((one, other) => one.connection_id.localeCompare(other.connection_id))
            .map((state) => (
              <li key={state.connection_id}>
                <VoiceDeviceItem user={user} state={state} />
              </li>
            ))}
        </ul>
      )}
    </>
  );
});
