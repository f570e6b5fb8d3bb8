import { menu } from "@/uikit/menus/opener";
import { modal } from "@/uikit/modals/opener";

export const openBanMemberModal = modal(() => import("@/features/community-settings/moderation/BanMemberModal"));
export const openKickMemberModal = modal(() => import("@/features/community-settings/moderation/KickMemberModal"));
export const openTimeoutMemberModal = modal(
  () => import("@/features/community-settings/moderation/TimeoutMemberModal"),
);
export const openTimeoutMemberSheet = menu(() => import("@/features/community-settings/moderation/TimeoutMemberSheet"));
export const openRemoveTimeoutModal = modal(
  () => import("@/features/community-settings/moderation/RemoveTimeoutModal"),
);
export const openTransferOwnershipModal = modal(
  () => import("@/features/community-settings/moderation/TransferOwnershipModal"),
);
export const openChangeNicknameModal = modal(
  () => import("@/features/community-settings/moderation/ChangeNicknameModal"),
);
export const openAddRoleMenu = menu(() => import("@/app/menus/member/AddRoleMenu"));
