import type { UserRecord } from "@/stores/users/UserRecord";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { RelationshipMenuItem } from "./items/RelationshipMenuItem";
import { StartCallMenuItem } from "./voice/StartCallMenuItem";

/** The menu that the three-dots button of a row in the friends list opens. */
export function FriendMenu({ user }: { user: UserRecord }) {
  return (
    <>
      <MenuGroup>
        <StartCallMenuItem user={user} />
        <StartCallMenuItem user={user} isVideo />
      </MenuGroup>
      <MenuGroup>
        <RelationshipMenuItem user={user} danger />
      </MenuGroup>
    </>
  );
}
