import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { GroupDMAvatar } from "@/avatars/GroupDMAvatar";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import styles from "./ChannelWelcomeSection.module.css";

/** The beginning of a group. */
export const GroupDMWelcomeSection = observer(function GroupDMWelcomeSection({ channel }: { channel: ChannelRecord }) {
  const displayName = getChannelDisplayName(channel);
  return (
    <div className={styles.welcome}>
      <GroupDMAvatar channel={channel} size={80} />
      <h2 className={styles.heading}>{displayName}</h2>
      <p className={styles.description}>
        <Trans>
          This is the beginning of <b>{displayName}</b>. Add friends to start a conversation!
        </Trans>
      </p>
    </div>
  );
});
