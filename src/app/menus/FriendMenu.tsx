import type { UserRecord } from "@/stores/users/UserRecord";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { RelationshipMenuItem } from "./items/RelationshipMenuItem";

/** Behind the three dots of a row in the friends list. */
export function FriendMenu({ user }: { user: UserRecord }) {
  return (
    <MenuGroup>
      <RelationshipMenuItem user={user} danger />
    </MenuGroup>
  );
}
