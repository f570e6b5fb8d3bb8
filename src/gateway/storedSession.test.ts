// @vitest-environment happy-dom
import { expect, test, vi } from "vitest";
import { AppStorage } from "@/core/storage/AppStorage";
import { readStoredSession, writeStoredSession } from "./storedSession";

test("a window that opens while the same session is stored again finds it", () => {
  const session = { token: "a", userId: "1", instance: null };
  writeStoredSession(session);
  const remove = vi.spyOn(AppStorage, "removeItem");
  writeStoredSession({ ...session });
  expect(remove).not.toHaveBeenCalled();
  writeStoredSession({ ...session, token: "b" });
  expect(readStoredSession()).toEqual({ ...session, token: "b" });
});
