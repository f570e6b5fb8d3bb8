import { useLingui } from "@lingui/react/macro";
import { CheckIcon } from "@phosphor-icons/react/dist/csr/Check";
import { XIcon } from "@phosphor-icons/react/dist/csr/X";
import { PresenceAvatar } from "@/avatars/PresenceAvatar";
import { acceptFriendRequestWithToast, ignoreFriendRequestWithToast } from "@/stores/relationships/friendActions";
import type { UserRecord } from "@/stores/users/UserRecord";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./FriendRequestItem.module.css";

/** Somebody who wants to be a friend, and the two answers. */
export function FriendRequestItem({ user }: { user: UserRecord }) {
  const { t } = useLingui();
  const name = user.displayName;
  const answers = [
    {
      text: t`Accept`,
      label: t`Accept ${{ name }}'s friend request`,
      Icon: CheckIcon,
      answer: acceptFriendRequestWithToast,
    },
    {
      text: t`Ignore`,
      label: t`Ignore ${{ name }}'s friend request`,
      Icon: XIcon,
      answer: ignoreFriendRequestWithToast,
    },
  ];

  return (
    <div className={styles.row}>
      <PresenceAvatar user={user} size={32} />
      <span className={styles.name}>{name}</span>
      {answers.map(({ text, label, Icon, answer }) => (
        <Tooltip key={text} text={text}>
          <button type="button" className={styles.answer} aria-label={label} onClick={() => void answer(user.id)}>
            <Icon size={16} weight="bold" />
          </button>
        </Tooltip>
      ))}
    </div>
  );
}
