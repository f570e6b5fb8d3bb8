import { t } from "@lingui/core/macro";
import { AppStorage } from "@/core/storage/AppStorage";
import type { Id } from "@/core/wire/common";
import { ToastStore } from "@/uikit/toasts/ToastStore";

const KEY = "deletionRequest";
const DAYS_TO_RETURN = 14;

/** The device forgets the account itself: this tells nobody who it was, but knows it again. */
const toMark = (userId: Id) => Number(BigInt(userId) % 1_000_003n);

export function rememberDeletionRequest(userId: Id): void {
  AppStorage.setJSON(KEY, { mark: toMark(userId), at: Date.now() });
}

/** Signing in withdraws a deletion, and the platform's answer doesn't mention it. */
export function tellOfWithdrawnDeletion(userId: Id | undefined): void {
  const request = AppStorage.getJSON<{ mark: number; at: number }>(KEY);
  if (!request || !userId || request.mark !== toMark(userId)) return;
  AppStorage.removeItem(KEY);
  if (Date.now() - request.at < DAYS_TO_RETURN * 24 * 60 * 60 * 1000) {
    const children = t`Welcome back! Your account won't be deleted.`;
    ToastStore.createToast({ type: "success", children, timeout: 8000 });
  }
}
