import { runInAction } from "mobx";
import { expect, onTestFinished, test, vi } from "vitest";
import { signIn } from "@/app/testing";
import { RouterSync } from "@/router/RouterSync";
import { ModalStore } from "@/uikit/modals/ModalStore";
import { startClaimReminder } from "./claimReminder";
import "@/features/account/ClaimAccountModal"; // loaded ahead, so that the test doesn't wait for it

const isAsked = () => ModalStore.hasModal("claim-account-modal");
const goTo = (channelId: string) =>
  runInAction(() => {
    RouterSync.channelId = channelId;
  });

test("a user without an e-mail address is asked for one half an hour after registering, and only once", async () => {
  onTestFinished(startClaimReminder());
  const { platform, me } = await signIn();
  onTestFinished(() => {
    vi.useRealTimers();
    goTo("");
  });
  vi.useFakeTimers({ toFake: ["Date"] });
  vi.setSystemTime(Date.now() + 31 * 60_000);
  goTo("1");
  await vi.dynamicImportSettled();
  expect(isAsked()).toBe(false);

  platform.changeUser(me.id, { email: null });
  await vi.waitUntil(isAsked);
  ModalStore.popAll();
  goTo("2");
  await vi.dynamicImportSettled();
  expect(isAsked()).toBe(false);
});
