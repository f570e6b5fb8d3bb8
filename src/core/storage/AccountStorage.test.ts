// @vitest-environment happy-dom
import "fake-indexeddb/auto";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { AccountStorage } from "./AccountStorage";

beforeEach(() => localStorage.clear());
afterEach(async () => {
  vi.restoreAllMocks();
  for (const { userId } of await AccountStorage.getAllAccounts()) await AccountStorage.deleteAccount(userId);
});

const keys = () => Object.fromEntries(Object.entries(localStorage).sort());

test("each account gets its own keys back, and the stored session and what belongs to the device stay", async () => {
  Object.assign(localStorage, { token: "a", "Nembra:media-player:volume": "0.2", AccessibilityStore: "{}" });
  await AccountStorage.stashAccountData("1", "a", { username: "ada", discriminator: "0001" });
  localStorage.removeItem("Nembra:media-player:volume");
  Object.assign(localStorage, { token: "b", persistSample: "b's" });
  await AccountStorage.stashAccountData("2", "b");

  expect(await AccountStorage.restoreAccountData("1")).toMatchObject({ token: "a", userData: { username: "ada" } });
  expect(keys()).toEqual({ token: "b", "Nembra:media-player:volume": "0.2", AccessibilityStore: "{}" });
  await AccountStorage.restoreAccountData("2");
  expect(keys()).toEqual({ token: "b", persistSample: "b's", AccessibilityStore: "{}" });
  expect(await AccountStorage.restoreAccountData("3")).toBeNull();
});

test("an account that an earlier build stored comes back, too", async () => {
  await AccountStorage.stashAccountData("1", "a");
  const opening = indexedDB.open("NembraAccounts");
  await new Promise((opened) => opening.addEventListener("success", opened));
  const accounts = opening.result.transaction("accounts", "readwrite").objectStore("accounts");
  accounts.put({ userId: "1", token: "a", localStorageData: { persistSample: "a's" }, lastActive: 1 });
  await AccountStorage.restoreAccountData("1");
  expect(keys()).toEqual({ persistSample: "a's" });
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
