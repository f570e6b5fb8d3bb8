import type { Id } from "@/core/wire/common";
import type { UserRecord } from "@/stores/users/UserRecord";
import { Avatar } from "../Avatar";
import { AvatarStack } from "../AvatarStack";

interface TypingAvatarsProps {
  users: readonly UserRecord[];
  guildId: Id | undefined;
}

/** Small pictures of the users who are typing. */
export const TypingAvatars = ({ users, guildId }: TypingAvatarsProps) => (
  <AvatarStack size={12} maxVisible={5}>
    {users.map((user) => (
      <Avatar key={user.id} user={user} guildId={guildId} size={12} />
    ))}
  </AvatarStack>
);
