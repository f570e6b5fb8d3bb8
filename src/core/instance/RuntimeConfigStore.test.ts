import { afterEach, expect, test, vi } from "vitest";
import { HttpClient } from "../http/HttpClient";
import { serve } from "../testing";
import { RuntimeConfigStore } from "./RuntimeConfigStore";

const store = RuntimeConfigStore;
const snapshot = store.getSnapshot();
afterEach(() => {
  vi.unstubAllGlobals();
  store.applySnapshot(snapshot);
});

const instance = (endpoints: object, others?: object) => ({
  api_code_version: 1,
  captcha: { provider: "none" },
  features: { self_hosted: true },
  endpoints: { api: "https://chat.test/api", media: "https://media.test", cdn: "https://cdn.test", ...endpoints },
  ...others,
});
const answer = (body: unknown) => ({ status: 200, body });

/** As if a page had been loaded from there, perhaps inside the desktop shell. */
const openPage = (url: string, nembraDesktop?: object) =>
  vi.stubGlobal("window", { location: new URL(url), nembraDesktop });

test.each([
  [" Chat.Example ", "https://chat.example/api"],
  ["http://chat.example:80/own/path//", "http://chat.example/own/path"],
  ["/api", "https://page.test/api"],
])("%j is understood as %s", (typed, endpoint) => {
  openPage("https://page.test/login");
  expect(store.normalizeEndpoint(typed)).toBe(endpoint);
});

test("the client moves to an instance as a whole, or not at all", async () => {
  const { origin } = await serve(
    answer(instance({ api_client: "https://client.test/api", webapp: "https://app.test/" })),
    answer(instance({}, { api_code_version: 0 })),
    answer("<!doctype html>"),
  );
  await store.connectToEndpoint(origin);
  expect(store.getSnapshot()).toMatchObject({
    apiEndpoint: "https://client.test/api",
    apiPublicEndpoint: "https://client.test/api",
    features: { self_hosted: true },
    publicPushVapidKey: null,
  });
  expect([store.webAppBaseUrl, store.isSelfHosted()]).toEqual(["https://app.test", true]);
  await expect(store.connectToEndpoint(origin)).rejects.toThrow(
    "Incompatible server (code version 0); this client requires 1.",
  );
  await expect(store.connectToEndpoint(origin)).rejects.toThrow("not as an instance");
  expect(store.apiEndpoint).toBe("https://client.test/api");
});

test("of two instances asked in a row the later one stays, and going back beats both", async () => {
  const { origin } = await serve(answer(instance({ api: "https://late.test/api" })));
  const slow = store.connectToEndpoint(origin);
  store.applySnapshot({ ...snapshot, apiEndpoint: "https://chosen.test/api" });
  await slow;
  expect(store.apiEndpoint).toBe("https://chosen.test/api");
});

test("after a failed start the next attempt may succeed", async () => {
  // Another test file may have started the shared store.
  const store = new (RuntimeConfigStore.constructor as new () => typeof RuntimeConfigStore)();
  const { origin } = await serve({ status: 503 }, answer(instance({})));
  store.applySnapshot({ ...snapshot, apiEndpoint: `${origin}/api` });
  await expect(store.waitForInit()).rejects.toThrow("[503]");
  expect(store.initError).toBeTruthy();
  await store.waitForInit();
  expect([store.initialized, store.initError]).toEqual([true, null]);
});

test.each([
  ["https://page.test", "http://media:9000", "https://page.test/media"],
  ["https://page.test", "https://media.test", "https://media.test"],
  ["http://localhost:5900", "http://minio", "http://localhost:5900/media"],
])("a page at %s finds pictures of %s at %s", async (page, media, expected) => {
  openPage(page);
  vi.spyOn(globalThis, "fetch").mockResolvedValueOnce(
    Response.json(instance({ api: "http://localhost:5900/api", media })),
  );
  await store.connectToEndpoint("/api");
  expect(store.mediaEndpoint).toBe(expected);
});

test("foreign servers are reached through the desktop shell's proxies, own ones directly", async () => {
  const proxy = await serve();
  openPage("https://nembra.example", {
    getApiProxyUrl: () => `${proxy.origin}/proxy?key=1`,
    getWsProxyUrl: () => "ws://localhost:1/ws",
  });
  await HttpClient.get("https://chat.test/api/instance");
  const { url, headers } = proxy.received[0]!;
  expect(url).toBe(`/proxy?key=1&target=${encodeURIComponent("https://chat.test/api/instance")}`);
  expect(headers["x-nembra-proxy-initiator"]).toBe("https://nembra.example");

  const wrap = (url: string) => store.wrapGatewayUrlWithProxy(url);
  expect(wrap("wss://chat.test/?v=1")).toBe(`ws://localhost:1/ws?target=${encodeURIComponent("wss://chat.test/?v=1")}`);
  expect(wrap("wss://gateway.nembra.example/?v=1")).toBe("wss://gateway.nembra.example/?v=1");
});
