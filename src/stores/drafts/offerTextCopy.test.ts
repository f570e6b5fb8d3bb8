import { i18n } from "@lingui/core";
import { runInAction } from "mobx";
import { expect, onTestFinished, test } from "vitest";
import { currentUserId } from "@/core/window/currentUserId";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { offerTextCopy } from "./offerTextCopy";

test("the offer to copy a text comes back after another toast, but not after an account switch", () => {
  onTestFinished(() => runInAction(() => currentUserId.set(null)));
  i18n.loadAndActivate({ locale: "en-US", messages: {} });
  const shown = () => ToastStore.currentToast?.data.children;
  const offer = "It was deleted. Press here to copy what you were writing.";
  offerTextCopy("It was deleted.", "Dear Ada");
  const other = ToastStore.success("Saved");
  expect(shown()).toBe("Saved");
  ToastStore.destroyToast(other);
  expect(shown()).toBe(offer);
  runInAction(() => currentUserId.set("another"));
  expect(shown()).toBeUndefined();

  offerTextCopy("It was deleted.", "Dear Ben");
  ToastStore.currentToast?.data.onTimeout?.();
  expect(shown()).toBeUndefined();
});
