/*
 * Renders the one-line sentence that sums up an audit log entry, followed by its reason if there
 * is one. The entry's loosely typed options and changes are first boiled down to a fixed set of
 * parts, and the sentence function for the action type then picks the parts it needs. Users and
 * channels are looked up in the stores during the render, so the observer can redraw the sentence
 * when observable store data changes.
 */
import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { ChannelType } from "@/core/api/constants";
import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { UserStore } from "@/stores/users/UserStore";
import { AuditLogUserLink } from "./AuditLogUserLink";
import { formatAuditLogValue, isId, toNumber } from "./auditLogValues";
import type { AuditLogEntry } from "./fetchAuditLog";
import { formatEntityLabel } from "./formatAuditValue";
import type { SummaryParts } from "./summarySentences";
import { describeUnknownAction, summarySentences } from "./summarySentences";

/** Returns the text of the first option in `keys` that has a text. */
const findOptionText = ({ options }: AuditLogEntry, keys: string[]) =>
  keys.map((key) => formatAuditLogValue(options?.[key])).find((text) => text !== undefined);

/** Returns the new value of the first key in `keys` that was changed, or the old value if there is no new one. */
const findAuditLogChangeText = ({ changes }: AuditLogEntry, keys: string[]) =>
  keys
    .flatMap((key) => changes.filter((change) => change.key === key))
    .map(({ oldValue, newValue }) => formatAuditLogValue(newValue) ?? formatAuditLogValue(oldValue))
    .find((text) => text !== undefined);

/**
 * An option that matches no known channel still counts if it reads like a name, so "news" is used
 * as it stands. An unresolved id gives undefined, which lets the sentence leave the channel out.
 */
function getChannelText(entry: AuditLogEntry): string | undefined {
  const label = findOptionText(entry, ["channel", "channel_id"]);
  const channel = ChannelStore.getChannel(label);
  if (!channel) return label && !isId(label) ? label : undefined;
  const name = getChannelDisplayName(channel);
  return channel.type === ChannelType.GUILD_TEXT ? `#${name}` : name;
}

/**
 * Missing values and texts such as "many" become NaN and are skipped. The text "12" gives 12, and
 * undefined means that no usable number was found.
 */
const findNumber = (values: unknown[]) => values.map(toNumber).find(Number.isFinite);

/**
 * Builds every part for every action, whether or not its sentence uses it.
 */
function getParts(entry: AuditLogEntry, guildId: Id): SummaryParts {
  const [actor, target] = [UserStore.getUser(entry.user_id), UserStore.getUser(entry.target_id)];
  // An empty target id counts as missing here, so the options are searched in this order.
  const label =
    entry.target_id || findOptionText(entry, ["name", "title", "code", "channel", "channel_id", "id", "target_id"]);
  const targetEntity = formatEntityLabel(label || t`Unknown target`, guildId);
  // Changes come before options. For a deleted role the change runs from "Crew" to null, and the
  // old name is used.
  const name =
    findAuditLogChangeText(entry, ["name", "nick", "code"]) ?? findOptionText(entry, ["name", "title", "code"]);
  const channel = getChannelText(entry);
  return {
    actor: actor ? <AuditLogUserLink user={actor} guildId={guildId} /> : <strong>{t`Someone`}</strong>,
    targetMember: target ? <AuditLogUserLink user={target} guildId={guildId} /> : targetEntity,
    targetEntity,
    namedTarget: name ? formatEntityLabel(name, guildId) : targetEntity,
    channel,
    pruneDays: findNumber(
      entry.changes.filter(({ key }) => key === "prune_delete_days").map(({ newValue }) => newValue),
    ),
    deletedCount: findNumber(["count", "delete_count", "messages", "message_count"].map((key) => entry.options?.[key])),
  };
}

export const AuditLogEntrySummary = observer(function AuditLogEntrySummary({
  entry,
  guildId,
}: {
  entry: AuditLogEntry;
  guildId: Id;
}) {
  // An action type without a sentence of its own gets the general one, so the entry still shows
  // up.
  const describe = summarySentences[entry.action_type] ?? describeUnknownAction;
  // A reason of nothing but spaces becomes empty and adds no "Because" sentence.
  const reason = entry.reason.trim();
  return (
    <>
      {describe(getParts(entry, guildId))}
      {reason && ` ${t`Because ${reason}.`}`}
    </>
  );
});
