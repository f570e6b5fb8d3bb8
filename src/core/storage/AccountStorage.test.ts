// @vitest-environment happy-dom
import "fake-indexeddb/auto";
import { afterEach, expect, test, vi } from "vitest";
import { AccountStorage } from "./AccountStorage";

afterEach(async () => {
  vi.restoreAllMocks();
  for (const { userId } of await AccountStorage.getAllAccounts()) await AccountStorage.deleteAccount(userId);
});

test("a refused account is remembered as such until it signs in again", async () => {
  await AccountStorage.stashAccountData("1", "old");
  await AccountStorage.updateAccountValidity("1", false);
  expect(await AccountStorage.getAllAccounts()).toMatchObject([{ token: "old", isValid: false }]);
  await AccountStorage.stashAccountData("1", "new");
  expect((await AccountStorage.getAllAccounts())[0]?.isValid).toBeUndefined();
});

test("an account that the database refuses lasts as long as the page, and not longer than wanted", async () => {
  vi.spyOn(IDBObjectStore.prototype, "put").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });
  await expect(AccountStorage.stashAccountData("1", "a")).rejects.toThrow("full");
  expect(await AccountStorage.getAllAccounts()).toMatchObject([{ userId: "1" }]);
  await AccountStorage.deleteAccount("1");
  expect(await AccountStorage.getAllAccounts()).toEqual([]);
});

test("an account that was removed is gone, even if the browser has closed the database meanwhile", async () => {
  vi.spyOn(console, "warn").mockReturnValue();
  await AccountStorage.stashAccountData("1", "a");
  vi.spyOn(IDBDatabase.prototype, "transaction").mockImplementationOnce(() => {
    throw new DOMException("closing", "InvalidStateError");
  });
  await AccountStorage.deleteAccount("1");
  expect(await AccountStorage.getAllAccounts()).toEqual([]);
});

test("a newer build in another window can change the database while this one is open", async () => {
  await AccountStorage.stashAccountData("1", "a");
  const opening = indexedDB.open("NembraAccounts", 3);
  await new Promise((opened) => opening.addEventListener("success", opened));
  opening.result.close();
  await new Promise((deleted) => indexedDB.deleteDatabase("NembraAccounts").addEventListener("success", deleted));
});
