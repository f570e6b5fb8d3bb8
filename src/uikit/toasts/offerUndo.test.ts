import { runInAction } from "mobx";
import type { MouseEvent } from "react";
import { expect, onTestFinished, test } from "vitest";
import { currentUserId } from "@/core/window/currentUserId";
import { offerUndo } from "./offerUndo";
import { ToastStore } from "./ToastStore";

test("several removals can be undone one by one, until another toast appears or the account changes", () => {
  onTestFinished(() => runInAction(() => currentUserId.set(null)));
  const undone: string[] = [];
  const remove = (name: string) => offerUndo(() => undone.push(name), name);
  const press = () => ToastStore.currentToast?.data.onClick?.({} as MouseEvent);

  for (const name of ["a", "b", "c"]) remove(name);
  press();
  press();
  expect(undone).toEqual(["c", "b"]);

  ToastStore.success("Saved");
  remove("d");
  press();
  expect(undone).toEqual(["c", "b", "d"]);
  expect(ToastStore.currentToast).toBeNull();

  remove("e");
  runInAction(() => currentUserId.set("another"));
  expect(ToastStore.currentToast).toBeNull();
});
