import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { Invite } from "@/core/wire/invites";
import { getInviteCounts, getInviteTarget } from "@/stores/invites/inviteState";
import { UserRecord } from "@/stores/users/UserRecord";
import { Avatar } from "../Avatar";
import { EntityHeader } from "./EntityHeader";
import { GuildCounts } from "./GuildCounts";
import { GuildInviteHeader } from "./GuildInviteHeader";
import { PackInviteDetails } from "./PackInviteDetails";
import { PackKindBadge } from "./PackKindBadge";

/** The header of any kind of invite, on its landing page and in its dialog. */
export const InviteHeader = observer(function InviteHeader({ invite }: { invite: Invite }) {
  const target = getInviteTarget(invite);
  if (target?.kind === "guild") {
    return (
      <GuildInviteHeader
        guild={target.guild}
        isVerified={target.guild.features.includes("VERIFIED")}
        {...getInviteCounts(invite)}
      />
    );
  }
  if (target?.kind === "group") {
    const inviter = invite.inviter && new UserRecord(invite.inviter);
    return (
      <EntityHeader
        icon={inviter && <Avatar user={inviter} size={72} />}
        caption={t({
          message: "You've been invited to join a group DM by",
          comment: "the name stands on the next line",
        })}
        title={inviter?.tag}
      >
        <GuildCounts {...getInviteCounts(invite)} />
      </EntityHeader>
    );
  }
  return (
    target && (
      <EntityHeader
        icon={<Avatar user={new UserRecord(target.pack.creator)} size={72} />}
        caption={t({ message: "You've been invited to install", comment: "the name stands on the next line" })}
        title={target.pack.name}
        badge={<PackKindBadge pack={target.pack} />}
      >
        <PackInviteDetails pack={target.pack} inviter={invite.inviter} />
      </EntityHeader>
    )
  );
});
