// @vitest-environment happy-dom

import { expect, test } from "vitest";
import { render } from "@/uikit/testing";
import { AuditLogEntrySummary } from "./AuditLogEntrySummary";
import { normalizeAuditLogEntry } from "./fetchAuditLog";
import { getEntryDetails } from "./getEntryDetails";

/**
 * Builds the fields of an entry with a single change, in the snake_case form that the normalizer
 * takes. The result can be spread together with other fields such as options or a reason.
 */
const change = (key: string, old_value: unknown, new_value: unknown) => ({ changes: [{ key, old_value, new_value }] });

/**
 * Returns the summary at index 0 and the detail sentences after it, as the plain text a reader
 * would see.
 */
function read(action_type: number, fields: object): string[] {
  const entry = normalizeAuditLogEntry({ id: "1", action_type, ...fields });
  const lines = [
    <AuditLogEntrySummary key="summary" entry={entry} guildId="1" />,
    ...getEntryDetails(entry, "1").map(({ sentence }) => sentence),
  ];
  // Sentences can be elements or texts, so each is rendered into a paragraph and read back from
  // the document. The indexes hold only if no paragraphs of an earlier case are left there.
  for (const line of lines) render(<p>{line}</p>);
  return [...document.querySelectorAll("p")].map(({ textContent }) => textContent);
}

// These cases cover the fallbacks of the summary: an unknown action, a count given as text, a
// count that isn't a number, and a deleted role whose name is found in the old value.
test.each([
  [99, { target_id: "1234567890123456789" }, "Someone performed an audit action on unknown entity."],
  [73, { options: { count: "12", channel: "news" } }, "Someone deleted 12 messages in news."],
  [73, { options: { count: "many" } }, "Someone deleted multiple messages."],
  [21, change("prune_delete_days", null, 7), "Someone pruned members inactive for 7 days."],
  [32, { ...change("name", "Crew", null), reason: " spam " }, "Someone deleted the role Crew. Because spam."],
])("action %i with %j reads %s", (action, fields, summary) => {
  expect(read(action, fields)[0]).toBe(summary);
});

// An empty list means that the change is deliberately not described. The "constructor" case makes
// sure that a key inherited from Object isn't taken for a description, and "junk" counts as no
// permissions at all. The cases with a name in both changes and options expect it to be listed
// once.
test.each([
  [1, change("afk_timeout", 60, 300), ["Set the AFK timeout to 5 minutes."]],
  [1, change("system_channel_flags", 0, 1), ["Enabled Hide join messages for the system channel."]],
  [1, change("features", ["BANNER", "VANITY_URL"], ["VANITY_URL", "NEW"]), ["Enabled NEW. Disabled Banner."]],
  [1, change("constructor", 0, 1), []],
  [14, change("deny", "8", "16"), ["Denied Manage Channels and removed deny for Administrator."]],
  [20, change("nick", null, "Al"), []],
  [24, change("accent_color", null, 255), ["Set accent color to #0000FF ."]],
  [31, change("permissions", "junk", 8), ["Granted Administrator."]],
  [31, { ...change("name", "A", "B"), options: { name: "B" } }, ["Renamed from A to B."]],
  [40, { options: { max_age: 7200, channel_id: "1234567890123456789" } }, ["This invite expires in 2 hours."]],
  [42, change("max_uses", 5, null), ["This invite expires after 5 uses."]],
  [52, { ...change("name", "Bot", null), options: { name: "Bot" } }, ["Name: Bot."]],
])("action %i with %j lists %j", (action, fields, details) => {
  // Drops the summary, which the table above covers.
  expect(read(action, fields).slice(1)).toEqual(details);
});
