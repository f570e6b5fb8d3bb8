/*
 * Shows a user's picture and username; `bdi` keeps a right-to-left name from reordering the text
 * around it.
 */
import { getUserAvatarUrl } from "@/core/api/imageUrls";
import type { User } from "@/core/wire/users";
import styles from "./ExpressionSettings.module.css";

export function Uploader({ user }: { user: User }) {
  return (
    <span className={styles.uploader}>
      <img src={getUserAvatarUrl(user)} alt="" loading="lazy" />
      <bdi>{user.username}</bdi>
    </span>
  );
}
