import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { Avatar } from "@/avatars/Avatar";
import { ME } from "@/core/api/constants";
import { serverNow } from "@/core/util/serverClock";
import type { Id } from "@/core/wire/common";
import type { Invite } from "@/core/wire/invites";
import { getInviteLink } from "@/stores/invites/inviteActions";
import { describeTimeLeft } from "@/stores/invites/inviteLimits";
import { getNameWithTag } from "@/stores/users/getNameWithTag";
import { UserRecord } from "@/stores/users/UserRecord";
import { BottomSheet } from "@/uikit/sheets/BottomSheet";
import { GroupInvites } from "./GroupInvites";
import styles from "./InviteList.module.css";
import { RevokeInviteButton } from "./RevokeInviteButton";

interface GroupInvitesBottomSheetProps {
  channelId: Id;
  isOpen: boolean;
  onClose: () => void;
}

function describe({ inviter, expires_at }: Invite): string {
  const creator = inviter ? getNameWithTag(new UserRecord(inviter), ME) : t`Unknown`;
  if (!expires_at) return t`Created by ${creator}. Never expires.`;
  if (Date.parse(expires_at) <= serverNow()) return t`Created by ${creator}. Expired.`;
  const timeLeft = describeTimeLeft(expires_at);
  return t`Created by ${creator}. Expires in ${timeLeft}.`;
}

export const GroupInvitesBottomSheet = observer(function GroupInvitesBottomSheet({
  channelId,
  ...state
}: GroupInvitesBottomSheetProps) {
  const renderRow = (invite: Invite) => (
    <li key={invite.code} className={styles.sheetRow}>
      {invite.inviter && <Avatar user={new UserRecord(invite.inviter)} size={32} aria-hidden />}
      <div className={styles.text}>
        {getInviteLink(invite.code)}
        <div className={styles.detail}>{describe(invite)}</div>
      </div>
      <RevokeInviteButton invite={invite} />
    </li>
  );

  return (
    <BottomSheet {...state} snapPoints={[0, 1]} title={t`Group Invites`}>
      <GroupInvites channelId={channelId}>{(invites) => <ul>{invites.map(renderRow)}</ul>}</GroupInvites>
    </BottomSheet>
  );
});
