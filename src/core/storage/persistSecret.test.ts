// @vitest-environment happy-dom
import { observable, runInAction } from "mobx";
import { afterEach, expect, test, vi } from "vitest";
import { persistSecret } from "./persistSecret";

const createStore = () =>
  new (class Store {
    @observable accessor key = "";
  })();

afterEach(() => {
  window.nembraDesktop = undefined;
  localStorage.clear();
});

test("in a shell, a secret moves from local storage to the credential store, and is restored from there", async () => {
  const secrets = new Map<string, string | null>();
  const credentials = {
    get: async (name: string) => secrets.get(name) ?? null,
    set: async (name: string, secret: string | null) => void secrets.set(name, secret),
  };
  expect(persistSecret(createStore(), "Sample", "key")).toBe(false);

  window.nembraDesktop = { credentials };
  localStorage.setItem("Sample", '{"key":"from the page","other":1}');
  expect(persistSecret(createStore(), "Sample", "key")).toBe(true);
  await vi.waitFor(() => expect(secrets.get("key")).toBe("from the page"));
  expect(localStorage.getItem("Sample")).toBe('{"other":1}');

  localStorage.setItem("Sample", "{}");
  const store = createStore();
  persistSecret(store, "Sample", "key");
  await vi.waitFor(() => expect(store.key).toBe("from the page"));
  runInAction(() => {
    store.key = "";
  });
  expect(secrets.get("key")).toBeNull();

  // If the page's storage was erased, the secret is also erased.
  secrets.set("key", "of the former person");
  localStorage.clear();
  persistSecret(createStore(), "Sample", "key");
  await vi.waitFor(() => expect(secrets.get("key")).toBeNull());
});
