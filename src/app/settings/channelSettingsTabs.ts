import { msg } from "@lingui/core/macro";
import { GearIcon } from "@phosphor-icons/react/dist/csr/Gear";
import { ShieldIcon } from "@phosphor-icons/react/dist/csr/Shield";
import { TicketIcon } from "@phosphor-icons/react/dist/csr/Ticket";
import { WebhooksLogoIcon } from "@phosphor-icons/react/dist/csr/WebhooksLogo";
import { ChannelType } from "@/core/api/constants";
import { Permissions } from "@/core/api/Permissions";
import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import type { SettingsTab } from "@/uikit/settings/SettingsTab";
import { settingsPage } from "@/uikit/settings/SettingsTab";

interface ChannelSettingsTab extends Omit<SettingsTab<{ channelId: Id }>, "category"> {
  /** Checked in the community, so that an overwrite can't lock its managers out of the channel's settings. */
  permission: bigint;
  hiddenFor?: readonly ChannelType[];
}

const channelSettingsTabs: readonly ChannelSettingsTab[] = [
  {
    type: "overview",
    label: msg`General`,
    icon: GearIcon,
    permission: Permissions.MANAGE_CHANNELS,
    ...settingsPage(() => import("@/features/community-settings/channel/ChannelOverviewTab")),
  },
  {
    type: "permissions",
    label: msg`Access Control`,
    icon: ShieldIcon,
    permission: Permissions.MANAGE_ROLES,
    ...settingsPage(() => import("@/features/community-settings/overwrites/ChannelPermissionsTab")),
  },
  {
    type: "invites",
    label: msg`Invite Links`,
    icon: TicketIcon,
    permission: Permissions.MANAGE_CHANNELS,
    hiddenFor: [ChannelType.GUILD_CATEGORY],
    ...settingsPage(() => import("@/features/invites/lists/ChannelInvitesTab")),
  },
  {
    type: "webhooks",
    label: msg`Webhooks`,
    icon: WebhooksLogoIcon,
    permission: Permissions.MANAGE_WEBHOOKS,
    hiddenFor: [ChannelType.GUILD_CATEGORY, ChannelType.GUILD_VOICE, ChannelType.GUILD_LINK],
    ...settingsPage(() => import("@/features/community-settings/webhooks/ChannelWebhooksTab")),
  },
];

/** All tabs of a channel's or category's settings. `isShown` follows the user's permissions. */
export const getChannelSettingsTabs = (channelId: Id) =>
  channelSettingsTabs.map(({ permission, hiddenFor, ...tab }) => ({
    ...(tab as Omit<SettingsTab, "category">),
    category: "channel_settings",
    isShown() {
      const channel = ChannelStore.getChannel(channelId);
      if (!channel?.guildId || hiddenFor?.includes(channel.type)) return false;
      return PermissionStore.can(permission, { guildId: channel.guildId });
    },
  }));
