// @vitest-environment happy-dom
import { observable, runInAction } from "mobx";
import { observer } from "mobx-react-lite";
import { act } from "react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { trackTyping } from "../focus/writing";
import { render } from "../testing";
import { followAim, useHeldRows } from "./useHeldRows";

const newest = observable.box("");

const List = observer(function List() {
  return <main {...followAim("members")}>{useHeldRows("members", newest.get())}</main>;
});

const list = () => document.querySelector("main")!;
const change = (value: string) => act(() => runInAction(() => newest.set(value)));
const send = (event: Event) => act(() => void list().dispatchEvent(event));
const move = (pointerType = "mouse") => send(new PointerEvent("pointermove", { bubbles: true, pointerType }));
const wait = (time: number) => act(() => void vi.advanceTimersByTime(time));

trackTyping();
beforeEach(() => {
  vi.useFakeTimers();
  change("old");
  render(<List />);
});
afterEach(() => void vi.useRealTimers());

test("what others change waits until the mouse rests, however long it moves", () => {
  for (let time = 0; time < 8000; time += 500) {
    move();
    change("new");
    expect(list().textContent).toBe("old");
    wait(500);
  }
  wait(600);
  expect(list().textContent).toBe("new");

  move("touch");
  change("newer");
  expect(list().textContent).toBe("newer");
});

test.each([
  ["shows at once after a click in a menu", () => document.body, "moved"],
  ["waits after a click on a row, where a second click may follow", list, "old"],
])("a change %s", (_, target, expected) => {
  move();
  act(() => target().click());
  wait(200);
  change("moved");
  expect(list().textContent).toBe(expected);
  wait(500);
  change("moved by others");
  expect(list().textContent).toBe(expected);
});
