import { ChannelAvatar } from "@/avatars/ChannelAvatar";
import { ChannelIcon } from "@/avatars/ChannelIcon";
import { Checkbox } from "@/uikit/inputs/Checkbox";
import styles from "./ForwardModal.module.css";
import type { ForwardDestination } from "./forwardDestinations";

interface ForwardDestinationRowProps {
  destination: ForwardDestination;
  isSelected: boolean;
  disabled: boolean;
  onToggle: () => void;
}

export function ForwardDestinationRow({ destination, isSelected, disabled, onToggle }: ForwardDestinationRowProps) {
  const { channel, label, place } = destination;
  return (
    <button type="button" aria-pressed={isSelected} disabled={disabled} className={styles.row} onClick={onToggle}>
      <span aria-hidden className={styles.icon}>
        {channel.isDM() || channel.isGroupDM() ? (
          <ChannelAvatar channel={channel} size={32} />
        ) : (
          <ChannelIcon channel={channel} size={18} />
        )}
      </span>
      <span className={styles.names}>
        <bdi className={styles.label}>{label}</bdi> {place && <bdi className={styles.place}>{place}</bdi>}
      </span>
      <Checkbox aria-hidden checked={isSelected} size={20} />
    </button>
  );
}
