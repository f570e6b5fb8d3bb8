/*
 * Shows a user's display name as a button that opens their profile in the given guild, with the
 * name isolated so that right-to-left text can't reorder the sentence around it.
 */
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { openUserProfile } from "@/open/people";
import type { UserRecord } from "@/stores/users/UserRecord";
import styles from "./AuditLog.module.css";

export const AuditLogUserLink = observer(function AuditLogUserLink({
  user,
  guildId,
}: {
  user: UserRecord;
  guildId: Id;
}) {
  return (
    <button type="button" className={styles.user} onClick={() => openUserProfile(user.id, guildId)}>
      <bdi>{user.displayName}</bdi>
    </button>
  );
});
