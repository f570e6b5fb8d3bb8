import { modal } from "@/uikit/modals/opener";
import { sheet } from "@/uikit/sheets/opener";

export const openCustomStatus = modal(() => import("@/features/profiles/status/CustomStatusModal"), {
  key: "custom-status",
});
export const openCustomStatusSheet = sheet(() => import("@/features/profiles/status/CustomStatusBottomSheet"));
export const openStatusSheet = sheet(() => import("@/features/account/StatusChangeBottomSheet"));
