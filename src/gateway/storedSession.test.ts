// @vitest-environment happy-dom
import { expect, test, vi } from "vitest";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { AppStorage } from "@/core/storage/AppStorage";
import {
  forgetStoredLogin,
  readDefaultSession,
  readWindowSession,
  writeDefaultSession,
  writeWindowSession,
} from "./storedSession";

test("storing the same session again never removes it, so that a new window always finds it", () => {
  const session = { token: "a", userId: "1", instance: null };
  writeDefaultSession(session);
  const remove = vi.spyOn(AppStorage, "removeItem");
  writeDefaultSession({ ...session });
  expect(remove).not.toHaveBeenCalled();
  writeDefaultSession({ ...session, token: "b" });
  expect(readDefaultSession()).toEqual({ ...session, token: "b" });
});

test("a window keeps its own login when another window makes a later one, until the account is signed out", () => {
  const own = { token: "a", userId: "1", instance: null };
  writeWindowSession(own, true);
  const later = { ...own, token: "b", instance: RuntimeConfigStore.getSnapshot() };
  AppStorage.setJSON("session:1", later);
  writeDefaultSession(later);
  expect(readWindowSession()).toEqual(own);
  expect(writeWindowSession(own, false)).toEqual(later);

  forgetStoredLogin("1");
  expect(readWindowSession()).toBeNull();
});
