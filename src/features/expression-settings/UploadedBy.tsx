/*
 * Shows a user's avatar and name, with the avatar hidden from screen readers.
 */
import { BaseAvatar } from "@/avatars/BaseAvatar";
import { getUserAvatarUrl } from "@/core/api/imageUrls";
import type { User } from "@/core/wire/users";
import styles from "./ExpressionSettings.module.css";

export function UploadedBy({ user }: { user: User }) {
  // `||` rather than `??`, so an empty display name also gives way to the username.
  const name = user.global_name || user.username;
  return (
    <span className={styles.uploader}>
      <BaseAvatar aria-hidden userId={user.id} name={name} avatarUrl={getUserAvatarUrl(user)} size={20} />
      <bdi>{name}</bdi>
    </span>
  );
}
