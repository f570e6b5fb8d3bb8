import { modal } from "@/uikit/modals/opener";

export const openPackForm = modal(() => import("./PackFormModal"));
export const openPackInvite = modal(() => import("./PackInviteModal"));
