/*
 * Turns changes to a community's settings into sentences, one function for each change key.
 * Numeric settings are translated through lists whose order matches the numbers, and flags and
 * features are compared so that just the differences are named. A function that returns a falsy
 * value keeps the change out of the list, which is how values without a known meaning are dropped
 * in most of the level settings.
 */
import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { describeDuration } from "@/core/util/describeDuration";
import { diffFlags, diffNames, toNumber, toStringList } from "../auditLogValues";
import { formatAuditValue, formatRegion } from "../formatAuditValue";
import type { ChangeDescriptions } from "./ChangeDescription";
import { pickByNumber } from "./ChangeDescription";

/**
 * A function and not a constant, so that the labels are translated in the language active at the
 * time of the call. The map also keeps a feature named like a property of Object from finding
 * something inherited.
 */
const getFeatureLabels = () =>
  new Map(
    Object.entries({
      ANIMATED_ICON: t`Animated icon`,
      ANIMATED_BANNER: t`Animated banner`,
      BANNER: t`Banner`,
      DETACHED_BANNER: t`Detached banner`,
      INVITE_SPLASH: t`Invite splash`,
      INVITES_DISABLED: t`Invites disabled`,
      TEXT_CHANNEL_FLEXIBLE_NAMES: t`Flexible text channel names`,
      MORE_EMOJI: t`More emoji slots`,
      MORE_STICKERS: t`More sticker slots`,
      UNLIMITED_EMOJI: t`Unlimited emoji`,
      UNLIMITED_STICKERS: t`Unlimited stickers`,
      EXPRESSION_PURGE_ALLOWED: t`Expression purge`,
      VANITY_URL: t`Vanity URL`,
      VERIFIED: t`Verified guild`,
      VIP_VOICE: t`VIP voice`,
      UNAVAILABLE_FOR_EVERYONE: t`Unavailable for everyone`,
      UNAVAILABLE_FOR_EVERYONE_BUT_STAFF: t`Unavailable for everyone but staff`,
      LUMENARY: t`Lumenary`,
      OPERATOR: t`Operator`,
      DISALLOW_UNCLAIMED_ACCOUNTS: t`Disallow unclaimed accounts`,
    }),
  );

export const guildChangeDescriptions: ChangeDescriptions = {
  name: ({ value }) => <Trans>Renamed the community to {value}.</Trans>,
  // Hashes mean nothing to a reader, so the image changes are reported without their values.
  icon_hash: () => t`Updated the community icon.`,
  banner_hash: () => t`Updated the community banner.`,
  splash_hash: () => t`Updated the invite splash.`,
  embed_splash_hash: () => t`Updated the embed splash.`,
  // The value is a user id; the name shows the user if they are known.
  owner_id: ({ name }) => <Trans>Transferred ownership to {name}.</Trans>,
  region: ({ newValue }) => <Trans>Changed the voice region to {formatRegion(newValue)}.</Trans>,
  afk_channel_id: ({ newValue, name }) =>
    newValue === null ? t`Removed the AFK channel.` : <Trans>Set the AFK channel to {name}.</Trans>,
  // Zero and values that aren't numbers fail the comparison and list nothing. A value of 300
  // seconds reads "5 minutes".
  afk_timeout: ({ newValue }) =>
    toNumber(newValue) > 0 && (
      <Trans>Set the AFK timeout to {formatAuditValue(describeDuration(toNumber(newValue)))}.</Trans>
    ),
  // The number is the index into the list, so 1 is "Left aligned". An unknown value is shown as it
  // is instead of being dropped, unlike in the level settings below.
  splash_card_alignment({ newValue }) {
    const label = pickByNumber(newValue, [t`Centered`, t`Left aligned`, t`Right aligned`]);
    return <Trans>Set the invite splash alignment to {formatAuditValue(label ?? newValue)}.</Trans>;
  },
  // Just the number 1 counts as enabled; any other value reads as disabled.
  mfa_level: ({ newValue }) =>
    newValue === 1 ? (
      <Trans>
        <strong>Enabled</strong> two-factor authentication requirement.
      </Trans>
    ) : (
      <Trans>
        <strong>Disabled</strong> two-factor authentication requirement.
      </Trans>
    ),
  // The order of the labels is their meaning: 0 is "None" and 4 is "Very high". The context tells
  // translators apart short words that other settings use too.
  verification_level({ newValue }) {
    const label = pickByNumber(newValue, [
      t({ message: "None", context: "verification level" }),
      t({ message: "Low", context: "verification level" }),
      t({ message: "Medium", context: "verification level" }),
      t({ message: "High", context: "verification level" }),
      t({ message: "Very high", context: "verification level" }),
    ]);
    // A number past the end of the list or a value that isn't a number has no label, and the
    // change isn't listed.
    return label && <Trans>Set verification level to {formatAuditValue(label)}.</Trans>;
  },
  default_message_notifications({ newValue }) {
    const label = pickByNumber(newValue, [t`All Messages`, t`Only Mentions`]);
    return label && <Trans>Set default notifications to {formatAuditValue(label)}.</Trans>;
  },
  vanity_url_code: ({ newValue, value }) =>
    newValue === null ? (
      <Trans>
        <strong>Removed</strong> the vanity URL.
      </Trans>
    ) : (
      <Trans>Set the vanity URL to {value}.</Trans>
    ),
  // Compares the two lists by feature key. From BANNER and VANITY_URL to VANITY_URL and NEW, the
  // shared key drops out, leaving "Enabled NEW. Disabled Banner."
  features(change) {
    const labels = getFeatureLabels();
    // A feature without a label is shown by its key, so new ones still appear.
    const { added, removed } = diffNames(change, toStringList, (feature) => labels.get(feature) ?? feature);
    if (added && removed)
      return (
        <>
          <Trans>Enabled {formatAuditValue(added)}.</Trans> <Trans>Disabled {formatAuditValue(removed)}.</Trans>
        </>
      );
    if (added) return <Trans>Enabled features: {formatAuditValue(added)}.</Trans>;
    // If the lists hold the same features, this is an empty text and nothing is listed.
    return removed && <Trans>Disabled features: {formatAuditValue(removed)}.</Trans>;
  },
  nsfw_level({ newValue }) {
    const label = pickByNumber(newValue, [
      t({ message: "Default", context: "age rating" }),
      t`Explicit`,
      t`Safe`,
      t`Age Restricted`,
    ]);
    return label && <Trans>Set NSFW level to {formatAuditValue(label)}.</Trans>;
  },
  explicit_content_filter({ newValue }) {
    const label = pickByNumber(newValue, [t`Disabled`, t`Members without roles`, t`All members`]);
    return label && <Trans>Set explicit content filter to {formatAuditValue(label)}.</Trans>;
  },
  system_channel_id: ({ newValue, name }) =>
    newValue === null ? t`Removed the system channel.` : <Trans>Set the system channel to {name}.</Trans>,
  // There is one label, for the lowest bit, so a change can't both add and remove a name. From 0
  // to 1 the bit is set and the setting is enabled; changes to other bits list nothing.
  system_channel_flags(change) {
    const { added, removed } = diffFlags(change, [t`Hide join messages`]);
    if (added) return <Trans>Enabled {formatAuditValue(added)} for the system channel.</Trans>;
    return removed && <Trans>Disabled {formatAuditValue(removed)} for the system channel.</Trans>;
  },
  rules_channel_id: ({ newValue, name }) =>
    newValue === null ? t`Removed the rules channel.` : <Trans>Set the rules channel to {name}.</Trans>,
  // A set bit means that the operation is off, so added names are the disabled ones. From 1 to 4,
  // "Typing events" is disabled and "Push notifications" is re-enabled. The labels must stay in
  // bit order, as their position selects the bit.
  disabled_operations(change) {
    const { added, removed } = diffFlags(change, [
      t`Push notifications`,
      t`@everyone mentions`,
      t`Typing events`,
      t`Instant invites`,
      t`Send messages`,
      t`Reactions`,
    ]);
    // The fragment below is truthy even with nothing in it, so without this check a change to
    // unlabelled bits would be listed as an empty sentence.
    if (!added && !removed) return null;
    return (
      <>
        {added && <Trans>Disabled {formatAuditValue(added)}.</Trans>}{" "}
        {removed && <Trans>Re-enabled {formatAuditValue(removed)}.</Trans>}
      </>
    );
  },
};
