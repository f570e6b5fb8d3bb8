import { Avatar } from "./Avatar";
import type { ShownUser } from "./UserProfilePopoutTrigger";
import { UserProfilePopoutTrigger } from "./UserProfilePopoutTrigger";

interface UserAvatarProps extends ShownUser {
  size: number;
  className?: string;
}

/** A user's picture that opens their profile and menu. The Tab key skips it: the name beside it opens both. */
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
