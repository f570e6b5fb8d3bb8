import { menu } from "@/uikit/menus/opener";
import { modal } from "@/uikit/modals/opener";
import { sheet } from "@/uikit/sheets/opener";

/** The menu of any channel, including DMs and groups. */
export const openChannelMenu = menu(() => import("@/app/menus/ChannelContextMenu"));
export const openEditGroup = modal(() => import("@/features/friends/groups/EditGroupModal"));
export const openEditGroupSheet = sheet(() => import("@/features/friends/groups/EditGroupBottomSheet"));
export const openCreateDMSheet = sheet(() => import("@/features/friends/groups/CreateDMBottomSheet"));
export const openSelectFriends = modal(() => import("@/features/friends/groups/SelectFriendsModal"), {
  key: "select-friends",
});
export const openAddFriendsToGroup = modal(() => import("@/features/friends/groups/AddFriendsToGroupModal"));
export const openChannelSettings = modal(() => import("@/app/settings/ChannelSettings"), {
  key: "channel-settings",
  isBackground: true,
});
