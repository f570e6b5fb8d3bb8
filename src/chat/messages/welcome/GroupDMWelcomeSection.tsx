import { Trans } from "@lingui/react/macro";
import { PencilIcon } from "@phosphor-icons/react/dist/csr/Pencil";
import { UserPlusIcon } from "@phosphor-icons/react/dist/csr/UserPlus";
import { observer } from "mobx-react-lite";
import { GroupDMAvatar } from "@/avatars/GroupDMAvatar";
import { openAddFriendsToGroup, openEditGroup } from "@/open/channels";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { MAX_GROUP_RECIPIENTS } from "@/stores/channels/privateChannelActions";
import { Button } from "@/uikit/buttons/Button";
import styles from "./ChannelWelcomeSection.module.css";

/** Shown above the first message of a group. */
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
      <div className={styles.actions}>
        <Button
          small
          fitContent
          variant="secondary"
          leftIcon={<PencilIcon size={16} weight="fill" />}
          onClick={() => void openEditGroup({ channelId: channel.id })}
        >
          <Trans>Edit Group</Trans>
        </Button>
        {channel.recipientIds.length < MAX_GROUP_RECIPIENTS && (
          <Button
            small
            fitContent
            leftIcon={<UserPlusIcon size={16} weight="fill" />}
            onClick={() => void openAddFriendsToGroup({ channelId: channel.id })}
          >
            <Trans>Add Friends to Group</Trans>
          </Button>
        )}
      </div>
    </div>
  );
});
