import { t } from "@lingui/core/macro";
import type { PermissionName } from "@/core/api/Permissions";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import type { PermissionCategory, PermissionEntry } from "@/stores/permissions/permissionCategories";
import { getPermissionCategories } from "@/stores/permissions/permissionCategories";

/** Returns the permissions that the channel's overwrites can change. Some are described differently than for roles. */
export function getChannelPermissionCategories(channel: ChannelRecord): PermissionCategory[] {
  const general = getPermissionCategories();
  const pick = (id: PermissionName, title?: string, description?: string): PermissionEntry => {
    const entry = general.flatMap(({ permissions }) => permissions).find((other) => other.id === id)!;
    return title ? { ...entry, title, description } : entry;
  };
  const categoryOf = (id: PermissionName) =>
    general.find(({ permissions }) => permissions.some((entry) => entry.id === id))!;
  const byKind = categoryOf(channel.isGuildVoice() ? "CONNECT" : "SEND_MESSAGES");
  return [
    categoryOf("VIEW_CHANNEL"),
    {
      title: t`Channel Management`,
      permissions: [
        pick("CREATE_INSTANT_INVITE"),
        pick("MANAGE_CHANNELS", t`Manage Channel`, t`Rename and edit this channel's settings.`),
        pick("MANAGE_ROLES", t`Manage Permissions`, t`Edit overwrites for roles and members in this channel.`),
        pick("MANAGE_WEBHOOKS", t`Manage Webhooks`, t`Create, edit, or delete webhooks for this channel.`),
      ],
    },
    { ...byKind, permissions: byKind.permissions.filter(({ id }) => id !== "SEND_TTS_MESSAGES") },
  ];
}
