import { t } from "@lingui/core/macro";
import { CopyIcon } from "@phosphor-icons/react/dist/csr/Copy";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { Avatar } from "@/avatars/Avatar";
import { ChannelIcon } from "@/avatars/ChannelIcon";
import { ME } from "@/core/api/constants";
import type { Invite } from "@/core/wire/invites";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { getInviteLink } from "@/stores/invites/inviteActions";
import { getNameWithTag } from "@/stores/users/getNameWithTag";
import { UserRecord } from "@/stores/users/UserRecord";
import { UserStore } from "@/stores/users/UserStore";
import { classes } from "@/uikit/styles/classes";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import { copyToClipboard } from "@/uikit/util/copyToClipboard";
import { InviteAge } from "./InviteAge";
import { InviteCountdown } from "./InviteCountdown";
import styles from "./InviteList.module.css";
import { RevokeInviteButton } from "./RevokeInviteButton";

interface InviteListItemProps {
  invite: Invite;
  showChannel: boolean;
  showCreatedDate: boolean;
}

/** The label shows on phones, where the list has no column headings. */
function Cell({ label, children }: { label: string; children: ReactNode }) {
  return (
    <div className={styles.cell}>
      <span className={styles.label}>{label}</span>
      {children}
    </div>
  );
}

export const InviteListItem = observer(function InviteListItem({
  invite,
  showChannel,
  showCreatedDate,
}: InviteListItemProps) {
  const { code, uses, max_uses, created_at, expires_at } = invite;
  const inviter = invite.inviter && (UserStore.getUser(invite.inviter.id) ?? new UserRecord(invite.inviter));
  const channel = ChannelStore.getChannel(invite.channel?.id);

  return (
    <li className={styles.row}>
      <Cell label={t`Inviter:`}>
        {inviter && <Avatar user={inviter} size={24} aria-hidden />}
        <bdi className={styles.text}>{inviter ? getNameWithTag(inviter, invite.guild?.id ?? ME) : t`Unknown`}</bdi>
      </Cell>
      {showChannel && (
        <Cell label={t`Channel:`}>
          {channel && (
            <>
              <ChannelIcon channel={channel} size={18} className={styles.channelIcon} />
              <div className={styles.text}>
                <bdi>{channel.name}</bdi>
                {!channel.isGuildCategory() && (
                  <div className={styles.detail}>
                    {ChannelStore.getChannel(channel.parentId)?.name ?? t`No Category`}
                  </div>
                )}
              </div>
            </>
          )}
        </Cell>
      )}
      <Cell label={t({ message: "Code:", context: "invite" })}>
        <span className={classes(styles.text, styles.mono)}>{code}</span>
        <Tooltip text={t`Click to copy`}>
          <button
            type="button"
            aria-label={t`Copy invite link`}
            className={classes(styles.button, styles.copy)}
            onClick={() => void copyToClipboard(getInviteLink(code))}
          >
            <CopyIcon size={16} weight="bold" />
          </button>
        </Tooltip>
      </Cell>
      <Cell label={t`Uses:`}>
        <bdi dir="ltr">{max_uses > 0 ? `${uses} / ${max_uses}` : uses}</bdi>
      </Cell>
      {showCreatedDate ? (
        <Cell label={t`Created:`}>{created_at && <InviteAge createdAt={created_at} />}</Cell>
      ) : (
        <Cell label={t`Expires:`}>{expires_at ? <InviteCountdown expiresAt={expires_at} /> : t`Never`}</Cell>
      )}
      <RevokeInviteButton invite={invite} />
    </li>
  );
});
