/*
 * Renders the block that identifies the banned user at the top of both the ban menu and the
 * details modal.
 */
import { Avatar } from "@/avatars/Avatar";
import { ME } from "@/core/api/constants";
import type { Ban } from "@/core/wire/guilds";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";
import { UserRecord } from "@/stores/users/UserRecord";
import styles from "./BanUser.module.css";

/** The avatar and name of a banned user. */
export function BanUser({ ban }: { ban: Ban }) {
  // Wraps the plain user data of the ban, because the tag is read from the record.
  const user = new UserRecord(ban.user);
  return (
    <div className={styles.user}>
      <Avatar user={user} size={48} />
      <div>
        <h3>{resolveDisplayName(user, ME)}</h3>
        <p className={styles.tag}>{user.tag}</p>
      </div>
    </div>
  );
}
