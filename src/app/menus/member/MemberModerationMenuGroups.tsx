import { t } from "@lingui/core/macro";
import { CrownIcon } from "@phosphor-icons/react/dist/csr/Crown";
import { GavelIcon } from "@phosphor-icons/react/dist/csr/Gavel";
import { PencilIcon } from "@phosphor-icons/react/dist/csr/Pencil";
import { UserMinusIcon } from "@phosphor-icons/react/dist/csr/UserMinus";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import {
  openBanMemberModal,
  openChangeNicknameModal,
  openKickMemberModal,
  openTransferOwnershipModal,
} from "@/open/moderation";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { getMemberActions } from "@/stores/members/getMemberActions";
import type { UserRecord } from "@/stores/users/UserRecord";
import { UserStore } from "@/stores/users/UserStore";
import { useIsMenuSheet } from "@/uikit/menus/MenuContext";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { MfaRequiredMenuItem } from "../items/MfaRequiredMenuItem";
import { MemberRolesMenu } from "./MemberRolesMenu";
import { TimeoutMemberMenuItem } from "./TimeoutMemberMenuItem";

interface MemberModerationMenuGroupsProps {
  user: UserRecord;
  guildId?: Id | null;
}

/** The entries for nickname, roles and moderation that permissions and rank allow. Outside a community, none show. */
export const MemberModerationMenuGroups = observer(function MemberModerationMenuGroups({
  user,
  guildId,
}: MemberModerationMenuGroupsProps) {
  const isSheet = useIsMenuSheet();
  const guild = GuildStore.getGuild(guildId);
  if (!guild) return null;
  const may = getMemberActions(guild, user.id);
  const target = { guildId: guild.id, targetUser: user };
  return (
    <>
      <MenuGroup>
        {may.canChangeNickname && (
          <MenuItem
            icon={<PencilIcon weight="fill" />}
            onClick={() => void openChangeNicknameModal(target)}
          >{t`Change Nickname`}</MenuItem>
        )}
        <MemberRolesMenu guildId={guild.id} userId={user.id} />
      </MenuGroup>
      <MenuGroup>
        {user.id !== UserStore.currentUserId && <MfaRequiredMenuItem guild={guild} />}
        {may.canTransferOwnership && (
          <MenuItem
            icon={<CrownIcon weight="fill" />}
            onClick={() => void openTransferOwnershipModal(target)}
          >{t`Transfer Ownership`}</MenuItem>
        )}
        {may.canTimeout && <TimeoutMemberMenuItem {...target} />}
        {may.canKick && (
          <MenuItem danger icon={<UserMinusIcon weight="fill" />} onClick={() => void openKickMemberModal(target)}>
            {isSheet ? t`Kick` : t`Kick Member`}
          </MenuItem>
        )}
        {may.canBan && (
          <MenuItem danger icon={<GavelIcon weight="fill" />} onClick={() => void openBanMemberModal(target)}>
            {isSheet ? t`Ban` : t`Ban Member`}
          </MenuItem>
        )}
      </MenuGroup>
    </>
  );
});
