import { when } from "mobx";
import { expect, onTestFinished, test } from "vitest";
import { signIn } from "@/app/testing";
import { GifPickerStore } from "./GifPickerStore";

async function openPicker() {
  const { platform, me } = await signIn();
  const store = new GifPickerStore();
  onTestFinished(() => store.cancel());
  const planSearch = (fault: object) =>
    platform.fail({ user_id: me.id, method: "GET", path: "/tenor/search", ...fault });
  return { store, planSearch };
}

test("a failed search replaces earlier results with an error and can be repeated", async () => {
  const { store, planSearch } = await openPicker();
  store.setSearchTerm("wave");
  await when(() => store.status === "loaded");
  expect(store.gifs).not.toEqual([]);

  planSearch({ status: 403 });
  store.setSearchTerm("happy");
  await store.load();
  expect([store.status, store.gifs]).toEqual(["failed", []]);
  await store.load();
  expect(store.status).toBe("loaded");
});

test("a late answer to an earlier search term is ignored", async () => {
  const { store, planSearch } = await openPicker();
  planSearch({ delay: 200 });
  store.setSearchTerm("wave");
  const earlier = store.load();
  store.setSearchTerm("nothing-of-the-kind");
  await Promise.all([earlier, store.load()]);
  expect([store.status, store.gifs]).toEqual(["loaded", []]);
});
