import { menu } from "@/uikit/menus/opener";
import { modal } from "@/uikit/modals/opener";

/** The menu of any channel: a community's, a DM or a group. */
export const openChannelMenu = menu(() => import("@/app/menus/ChannelContextMenu"));
export const openEditGroup = modal(() => import("@/features/friends/groups/EditGroupModal"));
export const openSelectFriends = modal(() => import("@/features/friends/groups/SelectFriendsModal"), {
  key: "select-friends",
});
export const openAddFriendsToGroup = modal(() => import("@/features/friends/groups/AddFriendsToGroupModal"));
export const openChannelSettings = modal(() => import("@/app/settings/ChannelSettings"), {
  key: "channel-settings",
  isBackground: true,
});
