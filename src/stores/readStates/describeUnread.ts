import { plural, t } from "@lingui/core/macro";

/** The unread state as text for screen readers. */
export function describeUnread(mentionCount: number, hasUnread: boolean): string | undefined {
  if (mentionCount > 0) return plural(mentionCount, { one: "# mention", other: "# mentions" });
  return hasUnread ? t`Unread messages` : undefined;
}
