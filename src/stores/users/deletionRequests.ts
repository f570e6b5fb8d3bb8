import { t } from "@lingui/core/macro";
import { reaction } from "mobx";
import { AppStorage } from "@/core/storage/AppStorage";
import type { Id } from "@/core/wire/common";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { UserStore } from "./UserStore";

const KEY = "deletionRequest";
const TIME_TO_RETURN_MS = 14 * 24 * 60 * 60 * 1000;

/** The device forgets the account itself: this tells nobody who it was, but knows it again. */
const toMark = (userId: Id) => Number(BigInt(userId) % 1_000_003n);

export function rememberDeletionRequest(userId: Id): void {
  AppStorage.setJSON(KEY, { mark: toMark(userId), at: Date.now() });
}

/** Signing in withdraws a deletion, and the platform says nothing of it. */
export function followWithdrawnDeletions(): void {
  const tell = (userId: Id | null | undefined) => {
    const request = AppStorage.getJSON<{ mark: number; at: number }>(KEY);
    if (!request || !userId || request.mark !== toMark(userId)) return;
    AppStorage.removeItem(KEY);
    if (Date.now() - request.at > TIME_TO_RETURN_MS) return;
    const children = t`Welcome back! Your account won't be deleted.`;
    ToastStore.createToast({ type: "success", children, timeout: 8000 });
  };
  reaction(() => UserStore.currentUser?.id, tell, { fireImmediately: true });
}
