import { t } from "@lingui/core/macro";
import { reaction } from "mobx";
import { AppStorage } from "@/core/storage/AppStorage";
import type { Id } from "@/core/wire/common";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { UserStore } from "./UserStore";

const KEY = "deletionRequest";
const GRACE_PERIOD_MS = 14 * 24 * 60 * 60 * 1000;

/** Returns a number to recognise the account by. It doesn't reveal the id, which the device must forget. */
const hashUserId = (userId: Id) => Number(BigInt(userId) % 1_000_003n);

export function rememberDeletionRequest(userId: Id): void {
  AppStorage.setJSON(KEY, { mark: hashUserId(userId), at: Date.now() });
}

/** Shows a notice after a sign-in that has cancelled the account's deletion. The server itself doesn't report that. */
export function announceCancelledDeletions(): void {
  const tell = (userId: Id | null | undefined) => {
    const request = AppStorage.getJSON<{ mark: number; at: number }>(KEY);
    if (!request || !userId || request.mark !== hashUserId(userId)) return;
    AppStorage.removeItem(KEY);
    if (Date.now() - request.at > GRACE_PERIOD_MS) return;
    const children = t`Welcome back! Your account won't be deleted.`;
    ToastStore.createToast({ type: "success", children, timeout: 8000 });
  };
  reaction(() => UserStore.currentUser?.id, tell, { fireImmediately: true });
}
