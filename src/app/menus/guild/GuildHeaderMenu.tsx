import { t } from "@lingui/core/macro";
import { BellIcon } from "@phosphor-icons/react/dist/csr/Bell";
import { CheckIcon } from "@phosphor-icons/react/dist/csr/Check";
import { GearIcon } from "@phosphor-icons/react/dist/csr/Gear";
import { SignOutIcon } from "@phosphor-icons/react/dist/csr/SignOut";
import { SnowflakeIcon } from "@phosphor-icons/react/dist/csr/Snowflake";
import { observer } from "mobx-react-lite";
import { GuildIcon } from "@/avatars/GuildIcon";
import { GuildCounts } from "@/avatars/invites/GuildCounts";
import type { Id } from "@/core/wire/common";
import { confirmLeaveGuild } from "@/features/community-settings/confirmLeaveGuild";
import { openGuildSettings } from "@/open/guilds";
import { openGuildNotificationSettings } from "@/open/navigation";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { getGuildCounts } from "@/stores/members/getGuildCounts";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { getUnreadChannelIds } from "@/stores/readStates/readStateActions";
import { UserStore } from "@/stores/users/UserStore";
import { useIsMenuSheet } from "@/uikit/menus/MenuContext";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { MenuSheetHeader } from "@/uikit/menus/MenuSheetHeader";
import { useCloseMenuWithout } from "@/uikit/menus/useCloseMenuWithout";
import { copyToClipboard } from "@/uikit/util/copyToClipboard";
import { getGuildSettingsTabs } from "../../settings/guildSettingsTabs";
import { InvitePeopleMenuItem } from "../invites/InvitePeopleMenuItem";
import { MfaRequiredMenuItem } from "../items/MfaRequiredMenuItem";
import { MenuTitle } from "../MenuTitle";
import { CreateChannelMenuItems } from "./CreateChannelMenuItems";
import { EditGuildProfileMenuItem } from "./EditGuildProfileMenuItem";
import { GuildMuteMenuItem } from "./GuildMuteMenuItem";
import { GuildPrivacyMenuItem } from "./GuildPrivacyMenuItem";
import { HideMutedChannelsMenuItem } from "./HideMutedChannelsMenuItem";
import { ReportGuildMenuItem } from "./ReportGuildMenuItem";

/** The menu of a community's header. On phones, it is also the menu in the rail, so it has more entries. */
export const GuildHeaderMenu = observer(function GuildHeaderMenu({ guildId }: { guildId: Id }) {
  const isSheet = useIsMenuSheet();
  const guild = GuildStore.getGuild(guildId);
  useCloseMenuWithout(guild);
  if (!guild) return null;

  const unreadIds = getUnreadChannelIds(guildId);
  return (
    <>
      <MenuSheetHeader>
        <MenuTitle
          picture={<GuildIcon guild={guild} size={48} />}
          detail={<GuildCounts {...getGuildCounts(guildId)} />}
        >
          {guild.name}
        </MenuTitle>
      </MenuSheetHeader>
      <MenuGroup>
        {isSheet && unreadIds.length > 0 && (
          <MenuItem icon={<CheckIcon weight="bold" />} onClick={() => void ReadStateStore.ackMany(unreadIds)}>
            {t`Mark as Read`}
          </MenuItem>
        )}
        <InvitePeopleMenuItem guildId={guildId} label={t`Invite Members`} />
        {getGuildSettingsTabs(guildId).some(({ isShown }) => isShown()) && (
          <MenuItem icon={<GearIcon weight="fill" />} onClick={() => void openGuildSettings({ guildId })}>
            {t`Community Settings`}
          </MenuItem>
        )}
        <CreateChannelMenuItems guildId={guildId} />
        <MfaRequiredMenuItem guild={guild} />
      </MenuGroup>
      <MenuGroup>
        <MenuItem icon={<BellIcon weight="fill" />} onClick={() => void openGuildNotificationSettings({ guildId })}>
          {t`Notification Settings`}
        </MenuItem>
        <GuildPrivacyMenuItem guildId={guildId} />
        <EditGuildProfileMenuItem guildId={guildId} />
      </MenuGroup>
      <MenuGroup>
        {isSheet && <GuildMuteMenuItem guildId={guildId} />}
        <HideMutedChannelsMenuItem guildId={guildId} />
      </MenuGroup>
      {!guild.isOwner(UserStore.currentUserId) && (
        <MenuGroup>
          <MenuItem danger icon={<SignOutIcon weight="fill" />} onClick={() => confirmLeaveGuild(guildId)}>
            {t`Leave Community`}
          </MenuItem>
          {isSheet && <ReportGuildMenuItem guild={guild} />}
        </MenuGroup>
      )}
      {isSheet && (
        <MenuGroup>
          <MenuItem icon={<SnowflakeIcon />} onClick={() => void copyToClipboard(guildId)}>
            {t`Copy Guild ID`}
          </MenuItem>
        </MenuGroup>
      )}
    </>
  );
});
