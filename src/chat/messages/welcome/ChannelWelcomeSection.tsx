import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { ChannelIcon } from "@/avatars/ChannelIcon";
import { Permissions } from "@/core/api/Permissions";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { UserStore } from "@/stores/users/UserStore";
import { deferred } from "@/uikit/util/deferred";
import styles from "./ChannelWelcomeSection.module.css";

const DMWelcomeSection = deferred(() => import("./DMWelcomeSection"), { isPrivate: true });
const GroupDMWelcomeSection = deferred(() => import("./GroupDMWelcomeSection"), { isPrivate: true });
const PersonalNotesWelcomeSection = deferred(() => import("./PersonalNotesWelcomeSection"), { isPrivate: true });

/** Shown above the first message of a channel. */
export const ChannelWelcomeSection = observer(function ChannelWelcomeSection({ channel }: { channel: ChannelRecord }) {
  const recipient = UserStore.getUser(channel.getRecipientId());
  if (recipient) return <DMWelcomeSection user={recipient} />;
  if (channel.isPersonalNotes()) return <PersonalNotesWelcomeSection />;
  if (channel.isGroupDM()) return <GroupDMWelcomeSection channel={channel} />;

  const name = channel.name ?? "";
  return (
    <div className={styles.welcome}>
      <span className={styles.icon}>
        <ChannelIcon channel={channel} size={40} />
      </span>
      {PermissionStore.canIn(channel, Permissions.READ_MESSAGE_HISTORY) ? (
        <>
          <h2 className={styles.heading}>
            <Trans>Welcome to #{name}</Trans>
          </h2>
          <p className={styles.description}>
            <Trans>In the beginning, there was nothing. Then, there was #{name}. And it was good.</Trans>
          </p>
        </>
      ) : (
        <p className={styles.description}>
          <Trans>You can't read earlier messages here.</Trans>
        </p>
      )}
    </div>
  );
});
