import { observer } from "mobx-react-lite";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { VoiceStateManager } from "@/voice/state/VoiceStateManager";
import styles from "./VoiceParticipants.module.css";

const pad = (count: number) => String(count).padStart(2, "0");

/** The number of connections in a voice channel, and its user limit. Draws nothing without a limit. */
export const VoiceChannelUserCount = observer(function VoiceChannelUserCount({ channel }: { channel: ChannelRecord }) {
  if (!channel.userLimit) return null;
  const count = VoiceStateManager.getAllVoiceStatesInChannel(channel.id).length;
  return (
    <span className={styles.count} dir="ltr">
      {`${pad(count)} / ${pad(channel.userLimit)}`}
    </span>
  );
});
