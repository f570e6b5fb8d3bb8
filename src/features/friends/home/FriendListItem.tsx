import { i18n } from "@lingui/core";
import { t } from "@lingui/core/macro";
import { ChatCircleIcon } from "@phosphor-icons/react/dist/csr/ChatCircle";
import { CheckIcon } from "@phosphor-icons/react/dist/csr/Check";
import { DotsThreeVerticalIcon } from "@phosphor-icons/react/dist/csr/DotsThreeVertical";
import { XIcon } from "@phosphor-icons/react/dist/csr/X";
import type { Icon } from "@phosphor-icons/react/dist/lib/types";
import { observer } from "mobx-react-lite";
import type { MouseEvent, ReactNode } from "react";
import { CustomStatusDisplay } from "@/avatars/CustomStatusDisplay";
import { PresenceAvatar } from "@/avatars/PresenceAvatar";
import { normalizeCustomStatus } from "@/core/api/CustomStatus";
import { ME, RelationshipType } from "@/core/api/constants";
import { getStatusLabel } from "@/core/api/getStatusLabel";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { openFriendMenu, openFriendRequestMenu, openUserMenu, openUserProfile } from "@/open/people";
import { goToConversation } from "@/stores/channels/privateChannelActions";
import { PresenceStore } from "@/stores/presence/PresenceStore";
import {
  acceptFriendRequestWithToast,
  confirmCancelFriendRequest,
  confirmIgnoreFriendRequest,
} from "@/stores/relationships/friendActions";
import type { RelationshipRecord } from "@/stores/relationships/RelationshipRecord";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";
import type { UserRecord } from "@/stores/users/UserRecord";
import type { OpeningEvent } from "@/uikit/menus/openContextMenu";
import { useMenuTrigger } from "@/uikit/menus/useMenuTrigger";
import { classes } from "@/uikit/styles/classes";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./friends.module.css";

interface RowAction {
  text: string;
  Icon: Icon;
  run: (event: MouseEvent) => unknown;
  isDanger?: boolean;
}

const hasRequestMenu = (type: number) => MobileLayoutStore.enabled && type !== RelationshipType.FRIEND;

const openRowMenu = (event: OpeningEvent, type: number, user: UserRecord) =>
  hasRequestMenu(type)
    ? openFriendRequestMenu(event, { user, isIncoming: type === RelationshipType.INCOMING_REQUEST })
    : openUserMenu(event, { user });

function getActions(type: number, user: UserRecord): RowAction[] {
  if (hasRequestMenu(type)) {
    return [{ text: t`More`, Icon: DotsThreeVerticalIcon, run: (event) => openRowMenu(event, type, user) }];
  }
  if (type === RelationshipType.INCOMING_REQUEST) {
    return [
      { text: t`Accept`, Icon: CheckIcon, run: () => acceptFriendRequestWithToast(user.id) },
      { text: t`Ignore`, Icon: XIcon, run: () => confirmIgnoreFriendRequest(user), isDanger: true },
    ];
  }
  if (type === RelationshipType.OUTGOING_REQUEST) {
    return [{ text: t`Cancel`, Icon: XIcon, run: () => confirmCancelFriendRequest(user), isDanger: true }];
  }
  return [
    { text: t`Send Message`, Icon: ChatCircleIcon, run: () => goToConversation(user.id) },
    { text: t`More`, Icon: DotsThreeVerticalIcon, run: (event) => openFriendMenu(event, { user }) },
  ];
}

function getFriendSubtext({ id, type }: RelationshipRecord): ReactNode {
  if (type === RelationshipType.INCOMING_REQUEST) return t`Incoming friend request`;
  if (type === RelationshipType.OUTGOING_REQUEST) return t`Friend request sent`;
  if (normalizeCustomStatus(PresenceStore.getCustomStatus(id))) return <CustomStatusDisplay userId={id} />;
  return getStatusLabel(i18n, PresenceStore.getStatus(id));
}

/** A friend or a friend request. A press opens the profile. The buttons write to the friend or answer the request. */
export const FriendListItem = observer(function FriendListItem({ relationship }: { relationship: RelationshipRecord }) {
  const { user, type } = relationship;
  const { isPressed, ...trigger } = useMenuTrigger((event) => user && openRowMenu(event, type, user));
  if (!user) return null;

  return (
    <div {...trigger} className={classes(styles.row, isPressed && styles.pressed)} data-friend={user.id}>
      <button type="button" className={styles.person} onClick={() => openUserProfile(user.id)}>
        <PresenceAvatar user={user} size={MobileLayoutStore.enabled ? 40 : 36} aria-hidden />
        <span className={styles.text}>
          <span>
            <bdi className={styles.name}>{resolveDisplayName(user, ME)}</bdi>{" "}
            <bdi className={styles.tag}>{user.tag}</bdi>
          </span>
          <span className={styles.subtext}>{getFriendSubtext(relationship)}</span>
        </span>
      </button>
      {getActions(type, user).map(({ text, Icon, run, isDanger }) => (
        <Tooltip key={text} text={text}>
          <button type="button" className={classes(styles.action, isDanger && styles.danger)} onClick={run}>
            <Icon size={18} weight={Icon === ChatCircleIcon ? "fill" : "bold"} />
          </button>
        </Tooltip>
      ))}
    </div>
  );
});
