import { msg } from "@lingui/core/macro";
import { BookOpenIcon } from "@phosphor-icons/react/dist/csr/BookOpen";
import { GearIcon } from "@phosphor-icons/react/dist/csr/Gear";
import { HammerIcon } from "@phosphor-icons/react/dist/csr/Hammer";
import { LinkIcon } from "@phosphor-icons/react/dist/csr/Link";
import { ProhibitIcon } from "@phosphor-icons/react/dist/csr/Prohibit";
import { ShieldIcon } from "@phosphor-icons/react/dist/csr/Shield";
import { SmileyIcon } from "@phosphor-icons/react/dist/csr/Smiley";
import { StickerIcon } from "@phosphor-icons/react/dist/csr/Sticker";
import { TicketIcon } from "@phosphor-icons/react/dist/csr/Ticket";
import { UserIcon } from "@phosphor-icons/react/dist/csr/User";
import { WebhooksLogoIcon } from "@phosphor-icons/react/dist/csr/WebhooksLogo";
import { Permissions } from "@/core/api/Permissions";
import type { Id } from "@/core/wire/common";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import type { SettingsTab } from "@/uikit/settings/SettingsTab";
import { settingsPage } from "@/uikit/settings/SettingsTab";

interface GuildSettingsTab extends SettingsTab<{ guildId: Id }> {
  category: "guild_settings" | "user_management";
  permission: bigint;
  requireFeature?: string;
}

const guildSettingsTabs: readonly GuildSettingsTab[] = [
  {
    type: "overview",
    category: "guild_settings",
    label: msg`General`,
    icon: GearIcon,
    permission: Permissions.MANAGE_GUILD,
    ...settingsPage(() => import("@/features/community-settings/overview/GuildOverviewTab")),
  },
  {
    type: "roles",
    category: "guild_settings",
    label: msg`Roles & Permissions`,
    icon: ShieldIcon,
    permission: Permissions.MANAGE_ROLES,
    ...settingsPage(() => import("@/features/community-settings/roles/GuildRolesTab")),
  },
  {
    type: "emoji",
    category: "guild_settings",
    label: msg`Custom Emoji`,
    icon: SmileyIcon,
    permission: Permissions.MANAGE_EXPRESSIONS,
    ...settingsPage(() => import("@/features/expression-settings/emojis/GuildEmojiTab")),
  },
  {
    type: "stickers",
    category: "guild_settings",
    label: msg`Custom Stickers`,
    icon: StickerIcon,
    permission: Permissions.MANAGE_EXPRESSIONS,
    ...settingsPage(() => import("@/features/expression-settings/stickers/GuildStickersTab")),
  },
  {
    type: "moderation",
    category: "guild_settings",
    label: msg`Safety & Moderation`,
    icon: HammerIcon,
    permission: Permissions.MANAGE_GUILD,
    ...settingsPage(() => import("@/features/community-settings/safety/GuildModerationTab")),
  },
  {
    type: "audit_log",
    category: "guild_settings",
    label: msg`Activity Log`,
    icon: BookOpenIcon,
    permission: Permissions.VIEW_AUDIT_LOG,
    ...settingsPage(() => import("@/features/community-settings/audit-log/GuildAuditLogTab")),
  },
  {
    type: "webhooks",
    category: "guild_settings",
    label: msg`Webhooks`,
    icon: WebhooksLogoIcon,
    permission: Permissions.MANAGE_WEBHOOKS,
    ...settingsPage(() => import("@/features/community-settings/webhooks/GuildWebhooksTab")),
  },
  {
    type: "vanity_url",
    category: "guild_settings",
    label: msg`Custom Invite URL`,
    icon: LinkIcon,
    iconWeight: "bold",
    permission: Permissions.MANAGE_GUILD,
    requireFeature: "VANITY_URL",
    ...settingsPage(() => import("@/features/community-settings/vanity/GuildVanityURLTab")),
  },
  {
    type: "members",
    category: "user_management",
    label: msg`Members`,
    icon: UserIcon,
    permission: Permissions.MANAGE_GUILD,
    ...settingsPage(() => import("@/features/community-settings/members/GuildMembersTab")),
  },
  {
    type: "invites",
    category: "user_management",
    label: msg`Invite Links`,
    icon: TicketIcon,
    permission: Permissions.MANAGE_GUILD,
    ...settingsPage(() => import("@/features/invites/lists/GuildInvitesTab")),
  },
  {
    type: "bans",
    category: "user_management",
    label: msg`Bans`,
    icon: ProhibitIcon,
    permission: Permissions.BAN_MEMBERS,
    iconWeight: "bold",
    ...settingsPage(() => import("@/features/community-settings/bans/GuildBansTab")),
  },
];

/** All tabs of a community's settings. `isShown` follows the user's permissions and the community's features. */
export const getGuildSettingsTabs = (guildId: Id) =>
  guildSettingsTabs.map(({ permission, requireFeature, ...tab }) => ({
    ...(tab as SettingsTab),
    isShown: () =>
      PermissionStore.can(permission, { guildId }) &&
      (!requireFeature || Boolean(GuildStore.getGuild(guildId)?.features.has(requireFeature))),
  }));
