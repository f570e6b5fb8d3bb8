import { autorun, runInAction } from "mobx";
import { expect, test } from "vitest";
import { RecordMap } from "./RecordMap";

test("an observer of one key reruns only for that key, an observer of all keys for every change", () => {
  const map = new RecordMap<string, number>();
  const heard: string[] = [];
  const stopOne = autorun(() => heard.push(`a=${map.get("a")}`));
  const stopAll = autorun(() => heard.push(`all=${[...map.keys()]}`));
  const after = (change: () => unknown) => {
    heard.length = 0;
    runInAction(change);
    return heard.toSorted();
  };
  expect(after(() => map.set("a", 1))).toEqual(["a=1", "all=a"]);
  expect(after(() => map.set("b", 2))).toEqual(["all=a,b"]);
  expect(after(() => map.set("a", 1))).toEqual([]);
  expect(after(() => map.delete("a"))).toEqual(["a=undefined", "all=b"]);
  stopOne();
  expect(after(() => map.set("a", 3))).toEqual(["all=b,a"]);
  const stopAgain = autorun(() => heard.push(`a=${map.get("a")}`));
  expect(after(() => map.clear())).toEqual(["a=undefined", "all="]);
  stopAll();
  stopAgain();
});

test("follow calls the listener for every changed key, including those removed by clear", () => {
  const map = new RecordMap<string, number>();
  const heard: string[] = [];
  map.follow((key) => heard.push(`${key}=${map.get(key)}`));
  map.set("a", 1);
  map.set("a", 1);
  map.set("b", 2);
  map.clear();
  expect(heard).toEqual(["a=1", "b=2", "a=undefined", "b=undefined"]);
});
