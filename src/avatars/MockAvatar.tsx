import { type AvatarLook, BaseAvatar } from "./BaseAvatar";

interface MockAvatarProps extends AvatarLook {
  userId?: string;
  name?: string;
}

/** Stands for nobody in particular, where a setting shows what it does. */
export function MockAvatar({ userId = "0", name = "Mock User", ...look }: MockAvatarProps) {
  return <BaseAvatar {...look} userId={userId} name={name} avatarUrl={null} />;
}
