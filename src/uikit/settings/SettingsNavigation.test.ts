import { observable, runInAction } from "mobx";
import { afterEach, expect, test } from "vitest";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { SettingsNavigation } from "./SettingsNavigation";
import type { SettingsTab } from "./SettingsTab";

const setPhone = (isPhone: boolean) =>
  runInAction(() => {
    MobileLayoutStore.enabled = isPhone;
  });
afterEach(() => setPhone(false));

function start(tab?: string) {
  const tabs = ["profile", "looks", "hidden"].map(
    (type) => ({ type, isShown: () => type !== "hidden" }) as unknown as SettingsTab,
  );
  const state = { isOpen: true };
  const settings = new SettingsNavigation({
    tabs,
    start: tab ? { tab } : undefined,
    onClose() {
      state.isOpen = false;
    },
  });
  return { settings, state, shown: () => settings.tab?.type };
}

test("unsaved changes prevent opening another tab, closing the dialog and going back", () => {
  const { settings, state, shown } = start("profile");
  const removeForm = settings.addForm({ isSubmitting: false, onSave() {}, onReset() {} });
  expect(settings.open({ tab: "looks" })).toBe(false);
  settings.close();
  setPhone(true);
  settings.goBack();
  expect([shown(), state.isOpen, settings.isFlashing]).toEqual(["profile", true, true]);
  expect(settings.open({ tab: "profile", section: "bio" })).toBe(true);

  removeForm();
  expect(settings.open({ tab: "looks" })).toBe(true);
  expect(shown()).toBe("looks");
});

test("on phones, Back opens the list of tabs and then closes the dialog, and on desktops a tab is always open", () => {
  const { settings, state, shown } = start("hidden");
  expect(shown()).toBe("profile");
  setPhone(true);
  expect(shown()).toBeUndefined();
  settings.open({ tab: "looks" });
  settings.backHandler = () => {
    settings.backHandler = undefined;
  };
  settings.goBack();
  expect(shown()).toBe("looks");
  settings.goBack();
  expect([shown(), state.isOpen]).toEqual([undefined, true]);
  settings.goBack();
  expect(state.isOpen).toBe(false);
});

test("a page's dismissed sidebar list returns when its tab is pressed again, but not when another tab opens", () => {
  const { settings } = start("profile");
  settings.addSidebarOverride("Back to Roles");
  settings.setOverrideDismissed(true);
  settings.open({ tab: "profile" });
  expect(settings.isOverrideDismissed).toBe(false);
  settings.setOverrideDismissed(true);
  settings.open({ tab: "looks" });
  expect(settings.isOverrideDismissed).toBe(true);
});

test("a tab with unsaved changes stays open but is locked while the user lacks the right to it", () => {
  const rights = observable.set(["name"]);
  const tabs = ["other", "name"].map(
    (type) => ({ type, isShown: () => type === "other" || rights.has(type) }) as unknown as SettingsTab,
  );
  const settings = new SettingsNavigation({ tabs, start: { tab: "name" }, onClose() {} });
  const removeForm = settings.addForm({ isSubmitting: false, onSave() {}, onReset() {} });
  const state = () => [settings.tab?.type, settings.isLocked];
  runInAction(() => rights.clear());
  expect(state()).toEqual(["name", true]);
  runInAction(() => rights.add("name"));
  expect(state()).toEqual(["name", false]);
  runInAction(() => rights.clear());
  removeForm();
  expect(state()).toEqual(["other", false]);
});
