import { i18n } from "@lingui/core";
import { runInAction } from "mobx";
import { expect, onTestFinished, test } from "vitest";
import { currentUserId } from "@/core/window/currentUserId";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { offerText } from "./offerText";

test("an offered text outlasts another toast, and not its account", () => {
  onTestFinished(() => runInAction(() => currentUserId.set(null)));
  i18n.loadAndActivate({ locale: "en-US", messages: {} });
  const shown = () => ToastStore.currentToast?.data.children;
  const offer = "It was deleted. Press here to copy what you were writing.";
  offerText("It was deleted.", "Dear Ada");
  const other = ToastStore.success("Saved");
  expect(shown()).toBe("Saved");
  ToastStore.destroyToast(other);
  expect(shown()).toBe(offer);
  runInAction(() => currentUserId.set("another"));
  expect(shown()).toBeUndefined();

  offerText("It was deleted.", "Dear Ben");
  ToastStore.currentToast?.data.onTimeout?.();
  expect(shown()).toBeUndefined();
});
