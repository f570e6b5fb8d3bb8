/*
 * Builds the sentences for changed fields of invites, webhooks, emoji and stickers, with one table
 * for each resource. The functions decide on the raw oldValue and newValue, and put the bold forms
 * previous, value and name into the text. getEntryDetails picks the table and leaves out a change
 * whose function returns something falsy.
 */
import { t } from "@lingui/core/macro";
import { Plural, Trans } from "@lingui/react/macro";
import { describeDuration } from "@/core/util/describeDuration";
import { formatAuditLogDate } from "../auditLogValues";
import { formatAuditValue } from "../formatAuditValue";
import type { ChangeDescriptions } from "./ChangeDescription";
import { pickByNumber } from "./ChangeDescription";

/**
 * The satisfies check at the end keeps these exact keys known to the compiler, which lets
 * optionDescriptions take functions out by name.
 */
export const inviteChangeDescriptions = {
  code: ({ value }) => <Trans>Invite code is {value}.</Trans>,
  // Zero means no limit, so it is handled before the plural, which would otherwise say that the
  // invite expires after 0 uses.
  max_uses: ({ newValue, value }) =>
    newValue === 0 ? (
      t`This invite has unlimited uses.`
    ) : (
      <Plural
        value={Number(newValue)}
        one={<Trans>This invite expires after {value} use.</Trans>}
        other={<Trans>This invite expires after {value} uses.</Trans>}
      />
    ),
  // Zero has to be caught before describeDuration, because it stands for no expiry and not for a
  // duration of no length. A value that isn't a number gives false and so no row.
  max_age({ newValue }) {
    if (newValue === 0) return t`This invite never expires.`;
    return (
      typeof newValue === "number" && (
        <Trans>This invite expires in {formatAuditValue(describeDuration(newValue))}.</Trans>
      )
    );
  },
  uses: ({ newValue, value }) => (
    <Plural
      value={Number(newValue)}
      one={<Trans>Used {value} time.</Trans>}
      other={<Trans>Used {value} times.</Trans>}
    />
  ),
  temporary: ({ newValue }) =>
    newValue === true ? (
      <Trans>
        <strong>Grants</strong> temporary membership.
      </Trans>
    ) : (
      <Trans>
        <strong>Grants</strong> permanent membership.
      </Trans>
    ),
  // When no date can be formatted, the falsy result is passed on and the row is left out.
  created_at({ newValue }) {
    const date = formatAuditLogDate(newValue);
    return date && <Trans>Created on {formatAuditValue(date)}.</Trans>;
  },
} satisfies ChangeDescriptions;

export const webhookChangeDescriptions: ChangeDescriptions = {
  // A null old value marks a creation. The strict comparison is enough because
  // normalizeAuditLogChange turns absent values into null.
  channel_id: ({ oldValue, name }) =>
    oldValue === null ? <Trans>Created for channel {name}.</Trans> : <Trans>Moved to channel {name}.</Trans>,
  name: ({ oldValue, previous, value }) =>
    oldValue === null ? (
      <Trans>Created with name {value}.</Trans>
    ) : (
      <Trans>
        Renamed from {previous} to {value}.
      </Trans>
    ),
  avatar_hash: () => t`Updated the webhook avatar.`,
  type: ({ value }) => <Trans>Set webhook type to {value}.</Trans>,
};

export const emojiChangeDescriptions: ChangeDescriptions = {
  name: ({ value }) => <Trans>Renamed emoji to {value}.</Trans>,
  animated: ({ newValue }) => (newValue === true ? t`Marked emoji as animated.` : t`Marked emoji as static.`),
};

export const stickerChangeDescriptions: ChangeDescriptions = {
  name: ({ value }) => <Trans>Renamed sticker to {value}.</Trans>,
  description: ({ newValue, value }) =>
    newValue === null ? (
      t`Cleared the sticker description.`
    ) : (
      <Trans>Updated the sticker description to {value}.</Trans>
    ),
  // Without a matching label the result is falsy, so the change gets no row instead of a sentence
  // that lacks its format.
  format_type({ newValue }) {
    const label = pickByNumber(newValue, [undefined, "PNG", "APNG", "Lottie", "GIF"]);
    return label && <Trans>Set the sticker format to {formatAuditValue(label)}.</Trans>;
  },
};
