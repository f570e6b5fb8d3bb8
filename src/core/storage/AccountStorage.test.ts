// @vitest-environment happy-dom
import "fake-indexeddb/auto";
import { afterEach, expect, test, vi } from "vitest";
import { RuntimeConfigStore } from "../instance/RuntimeConfigStore";
import { AccountStorage } from "./AccountStorage";

const anAccount = (token: string) => ({ userId: "1", token, instance: RuntimeConfigStore.getSnapshot() });

afterEach(async () => {
  vi.restoreAllMocks();
  for (const { userId } of await AccountStorage.getAllAccounts()) await AccountStorage.deleteAccount(userId);
});

test("a refused account is remembered as such until it signs in again", async () => {
  await AccountStorage.stashAccountData(anAccount("old"));
  await AccountStorage.updateAccountValidity("1", false);
  expect(await AccountStorage.getAllAccounts()).toMatchObject([{ token: "old", isValid: false }]);
  await AccountStorage.stashAccountData(anAccount("new"));
  expect((await AccountStorage.getAllAccounts())[0]?.isValid).toBeUndefined();
});

test("an account that the database can't store is kept in memory, and can be deleted", async () => {
  vi.spyOn(IDBObjectStore.prototype, "put").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });
  await expect(AccountStorage.stashAccountData(anAccount("a"))).rejects.toThrow("full");
  expect(await AccountStorage.getAllAccounts()).toMatchObject([{ userId: "1" }]);
  await AccountStorage.deleteAccount("1");
  expect(await AccountStorage.getAllAccounts()).toEqual([]);
});

test("deleteAccount deletes the account even if the browser has closed the database connection", async () => {
  vi.spyOn(console, "warn").mockReturnValue();
  await AccountStorage.stashAccountData(anAccount("a"));
  vi.spyOn(IDBDatabase.prototype, "transaction").mockImplementationOnce(() => {
    throw new DOMException("closing", "InvalidStateError");
  });
  await AccountStorage.deleteAccount("1");
  expect(await AccountStorage.getAllAccounts()).toEqual([]);
});

test("a newer build in another window can change the database while this one is open", async () => {
  await AccountStorage.stashAccountData(anAccount("a"));
  const opening = indexedDB.open("NembraAccounts", 3);
  await new Promise((opened) => opening.addEventListener("success", opened));
  opening.result.close();
  await new Promise((deleted) => indexedDB.deleteDatabase("NembraAccounts").addEventListener("success", deleted));
});
