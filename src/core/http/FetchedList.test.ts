import { expect, test } from "vitest";
import { FetchedList, FetchedListMap, FetchedLists } from "./FetchedList";

function createList(pageSize?: number) {
  const requests: (PromiseWithResolvers<number[]> & { last?: number })[] = [];
  const list = new FetchedList<number>(
    ({ last }) => {
      const request = { ...Promise.withResolvers<number[]>(), last };
      requests.push(request);
      return request.promise;
    },
    { pageSize },
  );
  return { list, requests };
}

test("a list loads once, and ignores an answer that a refresh has superseded", async () => {
  const { list, requests } = createList();
  const done = [list.load(), list.load(), list.refresh()];
  expect(requests).toHaveLength(2);
  requests[1]!.resolve([2]);
  requests[0]!.resolve([1]);
  await Promise.all(done);
  expect([list.status, list.items]).toEqual(["success", [2]]);
});

test("an answer doesn't undo an event that came during the request", async () => {
  const { list, requests } = createList();
  const done = list.load();
  list.update((items) => items.filter((item) => item !== 2));
  requests[0]!.resolve([1, 2, 3]);
  await done;
  expect(list.items).toEqual([1, 3]);
});

test("a failed further page keeps the items, and the retry asks for that page", async () => {
  const { list, requests } = createList(2);
  let done = list.load();
  requests[0]!.resolve([1, 2]);
  await done;
  done = list.loadMore();
  requests[1]!.reject(new Error("offline"));
  await done;
  expect([list.status, list.items]).toEqual(["error", [1, 2]]);
  done = list.retry();
  expect(requests[2]!.last).toBe(2);
  requests[2]!.resolve([3]);
  await done;
  expect([list.items, list.hasMore]).toEqual([[1, 2, 3], false]);
});

test("an account switch empties every list, and ignores the answers to pending requests", async () => {
  const { list, requests } = createList();
  const byGuild = new FetchedListMap(async (id) => [id]);
  await byGuild.get("1").load();
  const done = list.load();
  FetchedLists.reset();
  requests[0]!.resolve([1]);
  await done;
  expect([list.status, list.items, byGuild.peek("1")]).toEqual(["idle", [], undefined]);
});
