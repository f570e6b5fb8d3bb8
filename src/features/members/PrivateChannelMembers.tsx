import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { Fragment } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { UserStore } from "@/stores/users/UserStore";
import { Scroller } from "@/uikit/layout/Scroller";
import { classes } from "@/uikit/styles/classes";
import { MemberGroupHeader } from "./MemberGroupHeader";
import { MemberListItem } from "./MemberListItem";
import { groupUsersByPresence } from "./memberRows";
import styles from "./members.module.css";

/** The members of a DM, a group or the personal notes, grouped by presence. */
export const PrivateChannelMembers = observer(function PrivateChannelMembers({ channel }: { channel: ChannelRecord }) {
  const ids = new Set([UserStore.currentUserId, ...channel.recipientIds]);
  const users = [...ids].flatMap((id) => UserStore.getUser(id) ?? []);
  return (
    <Scroller className={styles.list}>
      {MobileLayoutStore.enabled && (
        <h3 className={classes(styles.header, styles.total)}>
          {t`Members`} — {users.length}
        </h3>
      )}
      {groupUsersByPresence(users, channel.id).map((group) => (
        <Fragment key={group.id}>
          <MemberGroupHeader id={group.id} total={group.users.length} />
          {group.users.map(({ id }) => (
            <MemberListItem key={id} userId={id} channelId={channel.id} />
          ))}
        </Fragment>
      ))}
    </Scroller>
  );
});
