import { observer } from "mobx-react-lite";
import { Avatar } from "@/avatars/Avatar";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";
import type { UserRecord } from "@/stores/users/UserRecord";
import type { VoiceStateRecord } from "@/voice/state/VoiceStateManager";
import { isAnySpeaking } from "./getVoiceFlags";
import styles from "./VoiceParticipants.module.css";

export const StackUserAvatar = observer(function StackUserAvatar({
  user,
  states,
}: {
  user: UserRecord;
  states: readonly VoiceStateRecord[];
}) {
  return (
    <span
      className={styles.stacked}
      title={resolveDisplayName(user, states[0]?.guild_id)}
      data-speaking={isAnySpeaking(states)}
    >
      <Avatar className={styles.avatar} user={user} guildId={states[0]?.guild_id} size={28} />
    </span>
  );
});
