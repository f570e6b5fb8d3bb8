import { t } from "@lingui/core/macro";
import { ChatCircleIcon } from "@phosphor-icons/react/dist/csr/ChatCircle";
import { EyeIcon } from "@phosphor-icons/react/dist/csr/Eye";
import { observer } from "mobx-react-lite";
import { PresenceAvatar } from "@/avatars/PresenceAvatar";
import type { Id } from "@/core/wire/common";
import { SettingMenuItem } from "@/features/voice/menus/SettingMenuItem";
import { goToConversation } from "@/stores/channels/privateChannelActions";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { getMemberActions } from "@/stores/members/getMemberActions";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";
import type { UserRecord } from "@/stores/users/UserRecord";
import { UserStore } from "@/stores/users/UserStore";
import { useIsMenuSheet } from "@/uikit/menus/MenuContext";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { MenuItemCheckbox } from "@/uikit/menus/MenuItemCheckbox";
import { MenuSheetHeader } from "@/uikit/menus/MenuSheetHeader";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";
import { moveConnection } from "@/voice/moderation";
import { CallLayoutStore } from "@/voice/settings/CallLayoutStore";
import { toIdentity } from "@/voice/state/identity";
import { LocalVideoDisableStore } from "@/voice/state/LocalVideoDisableStore";
import { VoiceStateManager } from "@/voice/state/VoiceStateManager";
import { BlockMenuItem } from "../items/BlockMenuItem";
import { CopyIdMenuItem } from "../items/CopyIdMenuItem";
import { DebugMenuItem } from "../items/DebugMenuItem";
import { RelationshipMenuItem } from "../items/RelationshipMenuItem";
import { ViewProfileMenuItem } from "../items/ViewProfileMenuItem";
import { MenuTitle } from "../MenuTitle";
import { MemberModerationMenuGroups } from "../member/MemberModerationMenuGroups";
import { AllDevicesMenuItems } from "./AllDevicesMenuItems";
import { CommunityVoiceMenuItems } from "./CommunityVoiceMenuItems";
import { CopyDeviceIdMenuItem } from "./CopyDeviceIdMenuItem";
import { DisconnectMenuItem } from "./DisconnectMenuItem";
import { MoveToChannelSubmenu } from "./MoveToChannelSubmenu";
import { OwnDeviceMenuItems } from "./OwnDeviceMenuItems";
import { ParticipantVolumeMenuItems } from "./ParticipantVolumeMenuItems";

interface VoiceParticipantMenuProps {
  user: UserRecord;
  guildId: Id | null;
  /** The device that the menu is for. Without it, the menu applies to all of the user's devices. */
  connectionId?: string;
  /** The user has several connections, and the menu is for only one of them. */
  isGroupedItem?: boolean;
}

/** The menu of a participant in a voice channel or call, from their tile or row. */
export const VoiceParticipantMenu = observer(function VoiceParticipantMenu({
  user,
  guildId,
  connectionId,
  isGroupedItem = false,
}: VoiceParticipantMenuProps) {
  const isSelf = user.id === UserStore.currentUserId;
  const isSheet = useIsMenuSheet();
  const member = GuildMemberStore.getMember(guildId, user.id);
  const states = VoiceStateManager.getAllVoiceStatesInGuild(guildId).filter(({ user_id }) => user_id === user.id);
  const state = VoiceStateManager.getVoiceStateByConnectionId(connectionId);
  const ownState = isSelf && (state ?? states.find((one) => one.connection_id === MediaEngineFacade.connectionId));
  const guild = GuildStore.getGuild(guildId);
  const { canMove = false } = guild ? getMemberActions(guild, user.id) : {};
  const identity = toIdentity(user.id, connectionId ?? "");
  const hasTile = MediaEngineFacade.participants.has(identity);
  const hasSeveralDevices = states.length > 1;
  const focusText = hasSeveralDevices ? t`Focus This Device` : t`Focus This Person`;

  return (
    <>
      <MenuSheetHeader>
        <MenuTitle picture={<PresenceAvatar user={user} guildId={guildId} size={40} />} detail={user.tag}>
          {resolveDisplayName(user, guildId, state?.channel_id)}
        </MenuTitle>
      </MenuSheetHeader>
      <MenuGroup>
        <ViewProfileMenuItem user={user} guildId={guildId} />
        {guildId && hasTile && (
          <MenuItem icon={<EyeIcon weight="fill" />} onClick={() => CallLayoutStore.toggleFocus(identity)}>
            {CallLayoutStore.pinnedParticipantIdentity === identity ? t`Unfocus` : focusText}
          </MenuItem>
        )}
        {!isSelf && (
          <MenuItem
            icon={<ChatCircleIcon weight="fill" />}
            onClick={() => void goToConversation(user.id)}
          >{t`Message`}</MenuItem>
        )}
      </MenuGroup>
      <MenuGroup>
        {ownState && <OwnDeviceMenuItems state={ownState} isGroupedItem={isGroupedItem} />}
        {!isSelf && <ParticipantVolumeMenuItems userId={user.id} />}
        {!isSelf && hasTile && (
          <MenuItemCheckbox
            closeOnChange
            checked={LocalVideoDisableStore.isVideoDisabled(identity)}
            onChange={(isDisabled) => LocalVideoDisableStore.setVideoDisabled(identity, isDisabled)}
          >{t`Disable Video (Local)`}</MenuItemCheckbox>
        )}
        {!isSelf && connectionId && <CopyDeviceIdMenuItem connectionId={connectionId} />}
      </MenuGroup>
      {isSelf && (
        <MenuGroup>
          <SettingMenuItem setting="showMyOwnCamera">{t`Show My Own Camera`}</SettingMenuItem>
          <SettingMenuItem setting="showNonVideoParticipants">{t`Show Non-Video Participants`}</SettingMenuItem>
        </MenuGroup>
      )}
      <MenuGroup>
        {!connectionId && hasSeveralDevices && (isSelf || canMove) && (
          <AllDevicesMenuItems states={states} isSelf={isSelf} />
        )}
      </MenuGroup>
      <MenuGroup>
        {member && !(isSelf && isSheet) && <CommunityVoiceMenuItems member={member} />}
        {state && !isSelf && canMove && (
          <>
            <MoveToChannelSubmenu
              label={hasSeveralDevices ? t`Move Device To...` : t`Move To...`}
              from={state}
              onMove={(channelId) => moveConnection(state, channelId)}
            />
            <DisconnectMenuItem states={[state]}>
              {hasSeveralDevices
                ? t`Disconnect Device`
                : t({ message: "Disconnect", context: "puts somebody else out of the call" })}
            </DisconnectMenuItem>
          </>
        )}
      </MenuGroup>
      <MemberModerationMenuGroups user={user} guildId={guildId} />
      <MenuGroup>
        <RelationshipMenuItem user={user} />
        <BlockMenuItem user={user} />
      </MenuGroup>
      <MenuGroup>
        <DebugMenuItem kind="user" record={user} />
        <CopyIdMenuItem kind="user" id={user.id} />
      </MenuGroup>
    </>
  );
});
