import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { Id } from "@/core/wire/common";
import { openContextMenuBelow } from "@/uikit/menus/openContextMenu";
import { menu } from "@/uikit/menus/opener";
import { modal } from "@/uikit/modals/opener";
import { popout } from "@/uikit/popouts/opener";
import { sheet } from "@/uikit/sheets/opener";

export const openUserProfilePopout = popout(() => import("@/features/profiles/UserProfilePopout"), {
  position: "right-start",
});
export const openUserProfileModal = modal(() => import("@/features/profiles/modal/UserProfileModal"), {
  key: "user-profile",
});
const openUserProfileSheet = sheet(() => import("@/features/profiles/sheet/UserProfileMobileSheet"));
export const openNoteSheet = sheet(() => import("@/features/profiles/sheet/NoteEditSheet"));

/** Opens the full profile in a dialog, or on phones in a sheet. */
export function openUserProfile(userId: Id, guildId?: Id | null, autoFocusNote = false): void {
  const open = MobileLayoutStore.enabled ? openUserProfileSheet : openUserProfileModal;
  void open({ userId, guildId, autoFocusNote });
}

export const openUserMenu = menu(() => import("@/app/menus/UserContextMenu"));
export const openProfileMenu = menu(() => import("@/app/menus/ProfileMenu"), openContextMenuBelow);
export const openFriendMenu = menu(() => import("@/app/menus/FriendMenu"), openContextMenuBelow);
export const openFriendRequestMenu = menu(() => import("@/app/menus/FriendRequestMenu"));
export const openNicknameModal = modal(() => import("@/features/friends/NicknameModal"));
export const openAddFriendSheet = sheet(() => import("@/features/friends/add/AddFriendSheet"));
