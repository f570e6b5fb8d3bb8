/*
 * Runs two overlapping searches against a test platform, then loads a second page, to check that
 * only the newer search counts and that no result is lost or doubled.
 */
import { expect, test } from "vitest";
import { signIn } from "@/app/testing";
import { DiscoverySearch } from "./DiscoverySearch";

test("a slow answer for an earlier search doesn't replace the newer one, and pages add up to the total", async () => {
  const { platform, me } = await signIn();
  // The user's id keeps communities from other tests out of the results.
  const word = `found${me.id}`;
  // 26 is two more than a page of 24, so a second page is needed.
  for (let index = 0; index < 26; index++) {
    const { id } = await me.request("POST", "/guilds", { name: `${word} ${index}` });
    await me.request("PATCH", `/guilds/${id}/discovery-visibility`, { enabled: true });
  }
  const discovery = new DiscoverySearch();

  platform.fail({ user_id: me.id, method: "GET", path: "/guilds/discovery", delay: 100 });
  discovery.search({ query: "no such name" });
  const superseded = discovery.list.load();
  // The spaces around the word check that the query is trimmed.
  discovery.search({ query: ` ${word} ` });
  await Promise.all([superseded, discovery.list.load()]);
  expect([discovery.list.items.length, discovery.total]).toEqual([24, 26]);

  await discovery.list.loadMore();
  expect(new Set(discovery.list.items.map(({ id }) => id)).size).toBe(26);
});
