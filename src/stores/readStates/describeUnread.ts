import { plural, t } from "@lingui/core/macro";

/** What the badge and the bold name say, for those who hear them. */
export function describeUnread(mentionCount: number, hasUnread: boolean): string | undefined {
  if (mentionCount > 0) return plural(mentionCount, { one: "# mention", other: "# mentions" });
  return hasUnread ? t`Unread messages` : undefined;
}
