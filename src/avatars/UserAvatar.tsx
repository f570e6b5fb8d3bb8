import { Avatar } from "./Avatar";
import type { ShownUser } from "./UserProfilePopoutTrigger";
import { UserProfilePopoutTrigger } from "./UserProfilePopoutTrigger";

interface UserAvatarProps extends ShownUser {
  size: number;
  className?: string;
}

/** A person's picture that opens their profile and menu. Keyboards reach both by the name beside it. */
export function UserAvatar({ size, className, ...shown }: UserAvatarProps) {
  return (
    <UserProfilePopoutTrigger {...shown}>
      <Avatar
        aria-hidden
        tabIndex={-1}
        user={shown.user}
        guildId={shown.isWebhook ? null : shown.guildId}
        size={size}
        className={className}
      />
    </UserProfilePopoutTrigger>
  );
}
