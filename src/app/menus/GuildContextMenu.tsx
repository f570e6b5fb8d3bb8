import { t } from "@lingui/core/macro";
import { CheckIcon } from "@phosphor-icons/react/dist/csr/Check";
import { SignOutIcon } from "@phosphor-icons/react/dist/csr/SignOut";
import { SnowflakeIcon } from "@phosphor-icons/react/dist/csr/Snowflake";
import { observer } from "mobx-react-lite";
import { GuildIcon } from "@/avatars/GuildIcon";
import type { Id } from "@/core/wire/common";
import { confirmLeaveGuild } from "@/features/community-settings/confirmLeaveGuild";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { getUnreadChannelIds } from "@/stores/readStates/readStateActions";
import { UserStore } from "@/stores/users/UserStore";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { MenuSheetHeader } from "@/uikit/menus/MenuSheetHeader";
import { useCloseMenuWithout } from "@/uikit/menus/useCloseMenuWithout";
import { copyToClipboard } from "@/uikit/util/copyToClipboard";
import { CreateChannelMenuItems } from "./guild/CreateChannelMenuItems";
import { EditGuildProfileMenuItem } from "./guild/EditGuildProfileMenuItem";
import { GuildMuteMenuItem } from "./guild/GuildMuteMenuItem";
import { GuildNotificationSettingsMenuItem } from "./guild/GuildNotificationSettingsMenuItem";
import { GuildPrivacyMenuItem } from "./guild/GuildPrivacyMenuItem";
import { GuildSettingsMenuItem } from "./guild/GuildSettingsMenuItem";
import { HideMutedChannelsMenuItem } from "./guild/HideMutedChannelsMenuItem";
import { ReportGuildMenuItem } from "./guild/ReportGuildMenuItem";
import { InvitePeopleMenuItem } from "./invites/InvitePeopleMenuItem";
import { DebugMenuItem } from "./items/DebugMenuItem";
import { MfaRequiredMenuItem } from "./items/MfaRequiredMenuItem";
import { MenuTitle } from "./MenuTitle";

/** The menu of a community. It closes when the user is no longer in the community. */
export const GuildContextMenu = observer(function GuildContextMenu({ guildId }: { guildId: Id }) {
  const guild = GuildStore.getGuild(guildId);
  useCloseMenuWithout(guild);
  if (!guild) return null;

  const unreadIds = getUnreadChannelIds(guildId);
  return (
    <>
      <MenuSheetHeader>
        <MenuTitle picture={<GuildIcon guild={guild} size={40} />}>{guild.name}</MenuTitle>
      </MenuSheetHeader>
      <MenuGroup>
        <MenuItem
          disabled={unreadIds.length === 0}
          icon={<CheckIcon weight="bold" />}
          onClick={() => void ReadStateStore.ackMany(unreadIds)}
        >
          {t`Mark as Read`}
        </MenuItem>
      </MenuGroup>
      <MenuGroup>
        <InvitePeopleMenuItem guildId={guildId} />
      </MenuGroup>
      <MenuGroup>
        <GuildMuteMenuItem guildId={guildId} />
        <GuildNotificationSettingsMenuItem guildId={guildId} />
        <HideMutedChannelsMenuItem guildId={guildId} />
      </MenuGroup>
      <MenuGroup>
        <GuildSettingsMenuItem guildId={guildId} />
        <MfaRequiredMenuItem guild={guild} />
        <GuildPrivacyMenuItem guildId={guildId} />
        <EditGuildProfileMenuItem guildId={guildId} />
      </MenuGroup>
      <MenuGroup>
        <CreateChannelMenuItems guildId={guildId} />
      </MenuGroup>
      {!guild.isOwner(UserStore.currentUserId) && (
        <MenuGroup>
          <MenuItem danger icon={<SignOutIcon weight="fill" />} onClick={() => confirmLeaveGuild(guildId)}>
            {t`Leave Community`}
          </MenuItem>
          <ReportGuildMenuItem guild={guild} />
        </MenuGroup>
      )}
      <MenuGroup>
        <DebugMenuItem kind="guild" record={guild} />
      </MenuGroup>
      <MenuGroup>
        <MenuItem icon={<SnowflakeIcon />} onClick={() => void copyToClipboard(guildId)}>
          {t`Copy Guild ID`}
        </MenuItem>
      </MenuGroup>
    </>
  );
});
