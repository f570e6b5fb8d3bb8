import { t } from "@lingui/core/macro";
import { UserPlusIcon } from "@phosphor-icons/react/dist/csr/UserPlus";
import { UsersIcon } from "@phosphor-icons/react/dist/csr/Users";
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import { getNameOrder } from "@/core/i18n/nameOrder";
import type { Id } from "@/core/wire/common";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { createChannelInvite, getInviteLink, sendLink } from "@/stores/invites/inviteActions";
import { findInviteChannelId, getInviteCapability } from "@/stores/invites/inviteCapability";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { prefetchProfile } from "@/stores/users/profileActions";
import { UserProfileStore } from "@/stores/users/UserProfileStore";
import type { UserRecord } from "@/stores/users/UserRecord";
import { UserStore } from "@/stores/users/UserStore";
import { toastFailure } from "@/uikit/forms/toastFailure";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { MenuItemSubmenu } from "@/uikit/menus/MenuItemSubmenu";
import { ToastStore } from "@/uikit/toasts/ToastStore";

function getOffers(userId: Id) {
  const mutualIds = new Set(UserProfileStore.getProfile(userId)?.mutualGuilds?.map(({ id }) => id));
  const compare = getNameOrder();
  return GuildStore.getGuilds()
    .filter(({ id }) => !mutualIds.has(id) && !GuildMemberStore.getMember(id, userId))
    .flatMap((guild) => {
      const channelId = findInviteChannelId(guild.id);
      return channelId ? { guild, channelId } : [];
    })
    .sort((a, b) => compare(a.guild.name, b.guild.name));
}

async function sendInvite(userId: Id, { id }: GuildRecord, channelId: Id, success: string): Promise<void> {
  try {
    const code = getInviteCapability(channelId, id).vanityUrlCode ?? (await createChannelInvite(channelId)).code;
    await sendLink({ userId }, getInviteLink(code));
    ToastStore.success(success);
  } catch (error) {
    toastFailure(error, t`Failed to send invite`);
  }
}

const MAX_FLAT_OFFERS = 5;

interface InviteToCommunityMenuItemProps {
  user: UserRecord;
  /** Shows up to `MAX_FLAT_OFFERS` communities as separate entries, instead of all in a submenu. */
  isFlat?: boolean;
}

export const InviteToCommunityMenuItem = observer(function InviteToCommunityMenuItem({
  user,
  isFlat,
}: InviteToCommunityMenuItemProps) {
  const isInvitable = !user.bot && user.id !== UserStore.currentUserId;

  // Members load lazily, so only the profile knows every community that the other user is in already.
  useEffect(() => {
    if (isInvitable) prefetchProfile(user.id);
  }, [isInvitable, user.id]);

  const offers = isInvitable ? getOffers(user.id) : [];
  // Once shown, the entry stays: otherwise another entry would move under the pointer.
  const [wasShown] = useState(offers.length > 0);
  if (offers.length === 0 && !wasShown) return null;

  if (isFlat) {
    return offers.slice(0, MAX_FLAT_OFFERS).map(({ guild, channelId }) => {
      const guildName = guild.name;
      return (
        <MenuItem
          key={guild.id}
          icon={<UsersIcon weight="fill" />}
          onClick={() => void sendInvite(user.id, guild, channelId, t`Invite sent to ${guildName}`)}
        >
          {t`Invite to ${guildName}`}
        </MenuItem>
      );
    });
  }
  const name = user.displayName;
  return (
    <MenuItemSubmenu
      label={t`Invite to Community`}
      icon={<UserPlusIcon weight="fill" />}
      disabledReason={offers.length === 0 && t`${name} is in every community that you can invite to`}
      render={() => (
        <MenuGroup>
          {offers.map(({ guild, channelId }) => (
            <MenuItem
              key={guild.id}
              onClick={() => void sendInvite(user.id, guild, channelId, t`Invite sent for ${{ name: guild.name }}`)}
            >
              {guild.name}
            </MenuItem>
          ))}
        </MenuGroup>
      )}
    />
  );
});
