import { afterEach, expect, test } from "vitest";
import { PopoutStore } from "./PopoutStore";

const closed: string[] = [];
const open = (key: string, parentKey?: string) =>
  PopoutStore.open({ key, target: {} as Element, render: () => null, onClose: () => closed.push(key) }, parentKey);
const keys = () => PopoutStore.popouts.map(({ key }) => key);

afterEach(() => {
  PopoutStore.closeAll();
  closed.length = 0;
});

test("opening a popout keeps the one it was opened from, and closing a popout also closes those opened from it", () => {
  open("profile");
  open("roles", "profile");
  open("colour", "roles");
  expect(keys()).toEqual(["profile", "roles", "colour"]);
  PopoutStore.close("roles");
  expect(keys()).toEqual(["profile"]);
  expect(closed).toEqual(["colour", "roles"]);
  open("inbox");
  expect(keys()).toEqual(["inbox"]);
});
