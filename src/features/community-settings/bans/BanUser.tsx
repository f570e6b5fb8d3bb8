import { Avatar } from "@/avatars/Avatar";
import type { Ban } from "@/core/wire/guilds";
import { UserRecord } from "@/stores/users/UserRecord";
import styles from "./BanUser.module.css";

/** Says whose ban it is. */
export function BanUser({ ban }: { ban: Ban }) {
  const user = new UserRecord(ban.user);
  return (
    <div className={styles.user}>
      <Avatar user={user} size={48} />
      <div>
        <h3>{user.username}</h3>
        <p className={styles.tag}>{user.tag}</p>
      </div>
    </div>
  );
}
