import { type AvatarLook, BaseAvatar } from "./BaseAvatar";

interface MockAvatarProps extends AvatarLook {
  userId?: string;
  name?: string;
}

/** An avatar without a `UserRecord`: for the previews in settings, and for unknown users in the audit log. */
export function MockAvatar({ userId = "0", name = "Mock User", ...look }: MockAvatarProps) {
  return <BaseAvatar {...look} userId={userId} name={name} avatarUrl={null} />;
}
