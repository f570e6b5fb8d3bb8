/*
 * Maps the option keys of an audit log entry to functions that each build one translated sentence.
 * getEntryDetails calls them with null as the old value and adds a row only when the result is
 * truthy. Several keys share a function, and four functions come from the invite table, so those
 * settings read the same whether they arrive as a change or as an option.
 */
import { plural } from "@lingui/core/macro";
import { Plural, Trans } from "@lingui/react/macro";
import { getAuditChannelTypeLabel } from "../auditLogValues";
import { formatAuditValue } from "../formatAuditValue";
import type { ChangeContext, ChangeDescriptions } from "./ChangeDescription";
import { inviteChangeDescriptions } from "./resourceChangeDescriptions";

const describeChannel = ({ name }: ChangeContext) => <Trans>Channel: {name}.</Trans>;
/**
 * The raw value picks the plural form and the bold name is what the reader sees. Number makes 1
 * and "1" both select the singular.
 */
const describeDeleted = ({ newValue, name }: ChangeContext) => (
  <Plural
    value={Number(newValue)}
    one={<Trans>Deleted {name} message.</Trans>}
    other={<Trans>Deleted {name} messages.</Trans>}
  />
);
const describeRemoved = ({ newValue, name }: ChangeContext) => (
  <Plural
    value={Number(newValue)}
    one={<Trans>Removed {name} member.</Trans>}
    other={<Trans>Removed {name} members.</Trans>}
  />
);
const { uses, created_at, temporary, max_age } = inviteChangeDescriptions;

/** Sentences for the options of an entry. Each function gets the option's value as `newValue`. */
export const optionDescriptions: ChangeDescriptions = {
  uses,
  created_at,
  temporary,
  max_age,
  // A type without a label falls back to its raw value, so the row still appears.
  type: ({ newValue }) => (
    <Trans>Channel type: {formatAuditValue(getAuditChannelTypeLabel(newValue) ?? newValue)}.</Trans>
  ),
  channel_id: describeChannel,
  channel: describeChannel,
  message_id: ({ name }) => <Trans>Message: {name}.</Trans>,
  inviter_id: ({ name }) => <Trans>Invited by {name}.</Trans>,
  vanity_url_code: ({ name }) => <Trans>Vanity URL code: {name}.</Trans>,
  name: ({ name }) => <Trans>Name: {name}.</Trans>,
  count: describeDeleted,
  delete_count: describeDeleted,
  messages: describeDeleted,
  message_count: describeDeleted,
  members_removed: describeRemoved,
  members_pruned: describeRemoved,
  // A value that isn't a number gives false and therefore no row. The # stands for the count: 7
  // gives "Members inactive for 7 days will be pruned."
  delete_member_days: ({ newValue: days }) =>
    typeof days === "number" &&
    plural(days, {
      one: "Members inactive for # day will be pruned.",
      other: "Members inactive for # days will be pruned.",
    }),
  role_name: ({ name }) => <Trans>Role: {name}.</Trans>,
};
