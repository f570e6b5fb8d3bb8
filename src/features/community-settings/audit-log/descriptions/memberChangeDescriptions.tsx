/*
 * Turns changes to a member, such as nickname, roles, timeout and ban dates, into sentences. Each
 * change key has a function that picks the wording from the raw values and returns something falsy
 * if there is nothing to say. Role ids are resolved to names through the guild store at the time
 * of the call, so the sentences show current names and not those from when the entry was made.
 */
import { plural, t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { colorIntToHex } from "@/core/util/ColorUtils";
import type { Id } from "@/core/wire/common";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { diffNames, formatAuditLogDate, isBlankText, toNumber, toStringList } from "../auditLogValues";
import { formatAuditValue, formatColorSwatch } from "../formatAuditValue";
import type { ChangeDescriptions } from "./ChangeDescription";

/** A deleted role is shown as its id. */
const roleNamesOf = (guildId: Id) => (roleId: Id) => GuildStore.getGuild(guildId)?.getRole(roleId)?.name ?? roleId;

export const memberChangeDescriptions: ChangeDescriptions = {
  // Null stands for no nickname, which gives four cases: removed, set, changed, and null on both
  // sides, which lists nothing.
  nick({ oldValue, newValue, previous, value }) {
    if (newValue === null)
      return (
        oldValue !== null && (
          <Trans>
            <strong>Removed</strong> nickname {previous}.
          </Trans>
        )
      );
    return oldValue === null ? (
      <Trans>Set nickname to {value}.</Trans>
    ) : (
      <Trans>
        Changed nickname from {previous} to {value}.
      </Trans>
    );
  },
  deaf: ({ newValue }) =>
    newValue === true ? (
      <Trans>
        <strong>Deafened</strong> the member.
      </Trans>
    ) : (
      <Trans>
        <strong>Undeafened</strong> the member.
      </Trans>
    ),
  mute: ({ newValue }) =>
    newValue === true ? (
      <Trans>
        <strong>Muted</strong> the member.
      </Trans>
    ) : (
      <Trans>
        <strong>Unmuted</strong> the member.
      </Trans>
    ),
  roles(change) {
    // The comparison runs on the ids, and names are looked up afterwards, so two roles with the
    // same name aren't confused.
    const { added, removed } = diffNames(change, toStringList, roleNamesOf(change.guildId));
    if (added && removed)
      return (
        <Trans>
          Added {formatAuditValue(added)} and removed {formatAuditValue(removed)}.
        </Trans>
      );
    if (added) return <Trans>Added {formatAuditValue(added)}.</Trans>;
    return removed && <Trans>Removed {formatAuditValue(removed)}.</Trans>;
  },
  // The removed roles are the whole old value, not a difference between two lists. Without any ids
  // in it, a general sentence is used.
  $remove({ oldValue, guildId }) {
    const names = toStringList(oldValue).map(roleNamesOf(guildId)).join(", ");
    return names ? <Trans>Removed {formatAuditValue(names)}.</Trans> : t`Removed roles.`;
  },
  // The counterpart of $remove: here the added roles are in the new value.
  $add({ newValue, guildId }) {
    const names = toStringList(newValue).map(roleNamesOf(guildId)).join(", ");
    return names ? <Trans>Added {formatAuditValue(names)}.</Trans> : t`Added roles.`;
  },
  avatar_hash: () => t`Updated the avatar.`,
  banner_hash: () => t`Updated the banner.`,
  reason: ({ value }) => <Trans>Set reason to {value}.</Trans>,
  prune_delete_days({ newValue }) {
    // A value that isn't a number becomes 0, so the text reads "0 days" and not "NaN days".
    const days = plural(toNumber(newValue) || 0, { one: "# day", other: "# days" });
    return <Trans>Pruned members inactive for {formatAuditValue(days)}.</Trans>;
  },
  bio: ({ newValue, value }) =>
    newValue === null || isBlankText(newValue) ? t`Cleared the bio.` : <Trans>Updated the bio to {value}.</Trans>,
  pronouns: ({ newValue, value }) =>
    newValue === null ? t`Cleared the pronouns.` : <Trans>Updated the pronouns to {value}.</Trans>,
  accent_color({ newValue }) {
    // Tests for NaN and not for a falsy value, because 0 is a real color, black. A cleared color
    // is null, which converts to NaN and lists nothing.
    if (Number.isNaN(toNumber(newValue))) return null;
    // For example, 255 becomes "#0000FF", shown as text and as a swatch.
    const hex = colorIntToHex(toNumber(newValue));
    return (
      <Trans>
        Set accent color to {formatAuditValue(hex)} {formatColorSwatch(hex)}.
      </Trans>
    );
  },
  communication_disabled_until({ newValue }) {
    // Null has to be handled before the date is formatted, since it gives no date and the end of a
    // timeout would go unlisted.
    if (newValue === null) return t`Removed the timeout.`;
    const date = formatAuditLogDate(newValue);
    // A value that can't be read as a date is undefined here, and the change is left out.
    return date && <Trans>Timed out until {formatAuditValue(date)}.</Trans>;
  },
  temporary: ({ newValue }) =>
    newValue === true ? t`Marked the member as temporary.` : t`Marked the member as permanent.`,
  banned_at({ newValue }) {
    const date = formatAuditLogDate(newValue);
    return date && <Trans>Banned at {formatAuditValue(date)}.</Trans>;
  },
  // A null expiry gives no date, so no sentence about it is listed.
  expires_at({ newValue }) {
    const date = formatAuditLogDate(newValue);
    return date && <Trans>Ban expires at {formatAuditValue(date)}.</Trans>;
  },
};
