/*
 * Turns changes to channels and their permission overwrites into sentences. Each key of a change
 * has a function that gets the old and new values, both raw and formatted, and returns what to
 * list. The raw values decide which sentence fits, and the formatted ones are put into it. The
 * overwrite descriptions stand on their own and are also part of the channel ones.
 */
import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { diffPermissions, isBlankText, toNumber } from "../auditLogValues";
import { formatAuditValue, formatRegion } from "../formatAuditValue";
import type { ChangeDescriptions } from "./ChangeDescription";

export const overwriteChangeDescriptions: ChangeDescriptions = {
  // Compares the old and new permission bits and names just those that differ.
  allow(change) {
    const { added, removed } = diffPermissions(change);
    if (added && removed)
      return (
        <Trans>
          Allowed {formatAuditValue(added)} and removed allow for {formatAuditValue(removed)}.
        </Trans>
      );
    if (added) return <Trans>Allowed {formatAuditValue(added)}.</Trans>;
    // With no named difference, for instance when only bits without a label changed, a general
    // sentence keeps the change in the list.
    return removed ? <Trans>Removed allow for {formatAuditValue(removed)}.</Trans> : t`Updated allowed permissions.`;
  },
  // Works like allow, on the denied bits. Going from "8" to "16" adds Manage Channels and drops
  // Administrator, so both halves of the sentence are used.
  deny(change) {
    const { added, removed } = diffPermissions(change);
    if (added && removed)
      return (
        <Trans>
          Denied {formatAuditValue(added)} and removed deny for {formatAuditValue(removed)}.
        </Trans>
      );
    if (added) return <Trans>Denied {formatAuditValue(added)}.</Trans>;
    return removed ? <Trans>Removed deny for {formatAuditValue(removed)}.</Trans> : t`Updated denied permissions.`;
  },
};

export const channelChangeDescriptions: ChangeDescriptions = {
  ...overwriteChangeDescriptions,
  channel_id: ({ name }) => <Trans>Set the channel ID to {name}.</Trans>,
  name: ({ value }) => <Trans>Renamed the channel to {value}.</Trans>,
  // A topic of spaces counts as cleared, just like null.
  topic: ({ newValue, value }) =>
    newValue === null || isBlankText(newValue) ? t`Cleared the topic.` : <Trans>Updated the topic to {value}.</Trans>,
  // The name is used instead of the value so that a known category appears by name and not by id.
  parent_id: ({ newValue, name }) =>
    newValue === null ? (
      t`Removed the channel from its category.`
    ) : (
      <Trans>Moved the channel to category {name}.</Trans>
    ),
  position: ({ value }) => <Trans>Set the channel position to {value}.</Trans>,
  nsfw: ({ newValue }) => (newValue === true ? t`Enabled NSFW.` : t`Disabled NSFW.`),
  // Zero, null and texts that aren't numbers are all falsy after the conversion and read as
  // disabled. The user limit below works the same way.
  rate_limit_per_user: ({ newValue, value }) =>
    toNumber(newValue) ? <Trans>Set slowmode to {value} seconds.</Trans> : t`Disabled slowmode.`,
  user_limit: ({ newValue, value }) =>
    toNumber(newValue) ? <Trans>Set the user limit to {value}.</Trans> : t`Removed the user limit.`,
  // A null old value means there was no earlier bitrate to change from, so the wording is "Set".
  bitrate: ({ oldValue, value }) =>
    oldValue === null ? <Trans>Set the bitrate to {value}.</Trans> : <Trans>Changed the bitrate to {value}.</Trans>,
  rtc_region: ({ newValue }) => <Trans>Set the RTC region to {formatRegion(newValue)}.</Trans>,
  permission_overwrite_count: ({ value }) => <Trans>Set permission overwrite count to {value}.</Trans>,
};
