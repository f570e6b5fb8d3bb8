import { plural, t } from "@lingui/core/macro";
import type { ReactNode } from "react";
import type { Id } from "@/core/wire/common";
import styles from "./AuditLog.module.css";
import { formatAuditLogValue, isBlankText, isId, resolveAuditLogEntityName } from "./auditLogValues";

/** Returns the value in bold. With `guildId`, the id of a known user, channel or role is replaced by the name. */
export function formatAuditValue(value: unknown, guildId?: Id): ReactNode {
  if (isBlankText(value)) return <strong>{t`nothing`}</strong>;
  if (typeof value === "string" && isId(value))
    return <strong title={value}>{(guildId && resolveAuditLogEntityName(value, guildId)) || value}</strong>;
  if (Array.isArray(value)) return <strong>{plural(value.length, { one: "# item", other: "# items" })}</strong>;
  return <strong>{formatAuditLogValue(value) ?? (value ? t`details` : t`value`)}</strong>;
}

/** Returns an entry's target in bold. An id is replaced by the name, or by "unknown entity". */
export function formatEntityLabel(label: string, guildId: Id): ReactNode {
  if (!label) return <strong>{t`something`}</strong>;
  if (isId(label) && !resolveAuditLogEntityName(label, guildId)) return <strong>{t`unknown entity`}</strong>;
  return formatAuditValue(label, guildId);
}

export const formatRegion = (value: unknown) =>
  formatAuditValue(value === null || isBlankText(value) ? t`Automatic` : value);

export const formatColorSwatch = (color: string) => (
  <span aria-hidden className={styles.swatch} style={{ backgroundColor: color }} />
);
