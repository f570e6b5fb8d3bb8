import { t } from "@lingui/core/macro";
import { ChannelType } from "@/core/api/constants";
import { Permissions } from "@/core/api/Permissions";
import { formatDateTime } from "@/core/util/DateUtils";
import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { getPermissionLabels } from "@/stores/permissions/permissionCategories";
import { UserStore } from "@/stores/users/UserStore";
import type { AuditLogChange } from "./fetchAuditLog";

// Turns the loosely typed values of log entries into plain text.

export const isId = (value: string) => /^\d{16,22}$/.test(value);
export const isBlankText = (value: unknown) => typeof value === "string" && value.trim() === "";

/** Returns the value as text, or undefined for lists, objects and null. */
export function formatAuditLogValue(value: unknown): string | undefined {
  if (typeof value === "boolean")
    return value ? t({ message: "On", context: "setting" }) : t({ message: "Off", context: "setting" });
  return typeof value === "string" || typeof value === "number" ? String(value) : undefined;
}

/** Returns NaN for a value that isn't a number or a numeric text. */
export const toNumber = (value: unknown) => (isBlankText(value) ? Number.NaN : Number(formatAuditLogValue(value)));

export const toStringList = (value: unknown): string[] =>
  Array.isArray(value) ? value.filter((item) => typeof item === "string") : [];

export const resolveAuditLogEntityName = (id: Id, guildId: Id): string | undefined =>
  UserStore.getUser(id)?.displayName ||
  ChannelStore.getChannel(id)?.name ||
  GuildStore.getGuild(guildId)?.getRole(id)?.name;

export function formatAuditLogDate(value: unknown): string | undefined {
  const date = new Date(typeof value === "string" || typeof value === "number" ? value : Number.NaN);
  return Number.isNaN(date.getTime()) ? undefined : formatDateTime(date);
}

/** Returns the names that a change added and removed, joined with commas. A text is empty if there are no names. */
export function diffNames(
  { oldValue, newValue }: AuditLogChange,
  toKeys: (value: unknown) => string[],
  getName = (key: string) => key,
) {
  const [before, after] = [toKeys(oldValue), toKeys(newValue)];
  const onlyIn = (one: string[], other: string[]) =>
    one
      .filter((key) => !other.includes(key))
      .map(getName)
      .join(", ");
  return { added: onlyIn(after, before), removed: onlyIn(before, after) };
}

/** Like `diffNames`, for a number in which each bit is a flag. `labels` has the flags' names, the lowest bit first. */
export const diffFlags = (change: AuditLogChange, labels: string[]) =>
  diffNames(change, (value) => labels.filter((_, bit) => toNumber(value) & (1 << bit)));

export function diffPermissions(change: AuditLogChange) {
  const titles = new Map(getPermissionLabels().map(({ id, label }) => [id, label]));
  titles.set("MANAGE_CHANNELS", t`Manage Channels`);
  const names = [...titles.keys()].sort((a, b) => Number(Permissions[a] - Permissions[b]));
  return diffNames(change, (value) => {
    const digits = formatAuditLogValue(value) ?? "";
    const bits = /^\d+$/.test(digits) ? BigInt(digits) : 0n;
    return names.filter((name) => bits & Permissions[name]).map((name) => titles.get(name)!);
  });
}

export const getAuditChannelTypeLabel = (type: unknown): string | undefined =>
  new Map<unknown, string>([
    [ChannelType.GUILD_TEXT, t`Text channel`],
    [ChannelType.GUILD_VOICE, t`Voice channel`],
    [ChannelType.GUILD_CATEGORY, t`Category`],
    [ChannelType.GUILD_LINK, t`Link channel`],
    [ChannelType.DM, t`Direct message`],
    [ChannelType.GROUP_DM, t`Group message`],
    [ChannelType.DM_PERSONAL_NOTES, t`Personal notes`],
  ]).get(type);
