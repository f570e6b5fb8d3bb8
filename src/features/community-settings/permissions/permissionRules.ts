import { t } from "@lingui/core/macro";
import { rankMatches } from "@/core/util/search";
import type { PermissionCategory } from "@/stores/permissions/permissionCategories";

/** Why a permission's control is disabled, and a warning to show below it. */
export interface PermissionLock {
  reason?: string;
  warning?: string;
}

/** Locks a permission if there is a `reason`. Also locks it, with a warning, if users would take it from themselves. */
export function lockPermission(reason: string | undefined, isSelfRemoval: boolean): PermissionLock {
  const warning = isSelfRemoval
    ? t`You cannot remove this permission because it would remove it from yourself`
    : undefined;
  return { reason: reason ?? warning, warning };
}

export const holds = (set: bigint, flag: bigint): boolean => (set & flag) === flag;

export const getFlags = (categories: readonly PermissionCategory[]): bigint[] =>
  categories.flatMap(({ permissions }) => permissions.map(({ flag }) => flag));

/** The permissions whose own control is locked. No bulk action or pending edit may change them. */
export const getLockedMask = (categories: readonly PermissionCategory[], getLock: (flag: bigint) => PermissionLock) =>
  getFlags(categories).reduce((mask, flag) => (getLock(flag).reason ? mask | flag : mask), 0n);

/** The permissions that a bulk action may change: those whose own control is enabled. */
export const getEditableMask = (categories: readonly PermissionCategory[], getLock: (flag: bigint) => PermissionLock) =>
  getFlags(categories).reduce((mask, flag) => mask | flag, 0n) & ~getLockedMask(categories, getLock);

/** `saved`, with the bits of `mask` taken from `edited`. */
export const mergeBits = (saved: bigint, edited: bigint, mask: bigint): bigint => (saved & ~mask) | (edited & mask);

export const filterCategories = (categories: readonly PermissionCategory[], search: string): PermissionCategory[] =>
  categories
    .map(({ title, permissions }) => ({
      title,
      permissions: rankMatches(permissions, search, (entry) => ({
        names: [entry.title],
        details: [entry.description],
      })),
    }))
    .filter(({ permissions }) => permissions.length > 0);
