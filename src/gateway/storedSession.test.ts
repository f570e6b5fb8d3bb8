// @vitest-environment happy-dom
import { expect, test, vi } from "vitest";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { AppStorage } from "@/core/storage/AppStorage";
import {
  forgetStoredLogin,
  readStoredSession,
  readWindowSession,
  writeStoredSession,
  writeWindowSession,
} from "./storedSession";

test("a window that opens while the same session is stored again finds it", () => {
  const session = { token: "a", userId: "1", instance: null };
  writeStoredSession(session);
  const remove = vi.spyOn(AppStorage, "removeItem");
  writeStoredSession({ ...session });
  expect(remove).not.toHaveBeenCalled();
  writeStoredSession({ ...session, token: "b" });
  expect(readStoredSession()).toEqual({ ...session, token: "b" });
});

test("a window keeps its token and its instance beside a later login of the account, until that is signed out", () => {
  const own = { token: "a", userId: "1", instance: null };
  writeWindowSession(own, true);
  const later = { ...own, token: "b", instance: RuntimeConfigStore.getSnapshot() };
  AppStorage.setJSON("session:1", later);
  writeStoredSession(later);
  expect(readWindowSession()).toEqual(own);
  expect(writeWindowSession(own, false)).toEqual(later);

  forgetStoredLogin("1");
  expect(readWindowSession()).toBeNull();
});
