/*
 * Builds the sentences for changed fields of a role. The table starts from the channel overwrite
 * descriptions, and the keys written after the spread replace inherited ones of the same name.
 * Null on either side of a change tells creation, update and removal apart, and a falsy result
 * means that getEntryDetails shows no row.
 */
import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { diffPermissions, formatAuditLogValue } from "../auditLogValues";
import { formatAuditValue, formatColorSwatch } from "../formatAuditValue";
import type { ChangeDescriptions } from "./ChangeDescription";
import { overwriteChangeDescriptions } from "./channelChangeDescriptions";

export const roleChangeDescriptions: ChangeDescriptions = {
  ...overwriteChangeDescriptions,
  // From null to "Mods" reads as a creation and from "Mods" to null as a removal. Null on both
  // sides gives false.
  name({ oldValue, newValue, previous, value }) {
    if (newValue === null) return oldValue !== null && <Trans>Removed role {previous}.</Trans>;
    return oldValue === null ? (
      <Trans>Created with name {value}.</Trans>
    ) : (
      <Trans>
        Renamed from {previous} to {value}.
      </Trans>
    );
  },
  // Both sides are tested first, since the later branches mention only one of them and would drop
  // the other.
  permissions(change) {
    const { added, removed } = diffPermissions(change);
    if (added && removed)
      return (
        <Trans>
          Granted {formatAuditValue(added)} and revoked {formatAuditValue(removed)}.
        </Trans>
      );
    if (added) return <Trans>Granted {formatAuditValue(added)}.</Trans>;
    return removed && <Trans>Revoked {formatAuditValue(removed)}.</Trans>;
  },
  // The ?? operator keeps position 0, which || would discard, and falls back to the old position
  // when the new one is null.
  position: ({ oldValue, newValue }) =>
    (newValue ?? oldValue) !== null && (
      <Trans>Moved the role to position {formatAuditValue(newValue ?? oldValue)}.</Trans>
    ),
  // Black is compared in its formatted form and reads as a cleared color. A value that formats to
  // nothing gets no row.
  color({ newValue, value }) {
    const color = formatAuditLogValue(newValue);
    if (color === "#000000") return t`Cleared the role color.`;
    return (
      color && (
        <Trans>
          Set role color to {value} {formatColorSwatch(color)}.
        </Trans>
      )
    );
  },
  hoist: ({ newValue }) => (newValue === true ? t`Display role members separately.` : t`Don't display separately.`),
  mentionable: ({ newValue }) => (newValue === true ? t`Allow @mention.` : t`Disallow @mention.`),
  icon_hash: () => t`Updated the role icon.`,
  unicode_emoji: ({ newValue, value }) =>
    newValue === null ? t`Removed the unicode emoji.` : <Trans>Set the unicode emoji to {value}.</Trans>,
};
