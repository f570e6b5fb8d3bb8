// @vitest-environment happy-dom
import { act } from "react";
import { expect, test } from "vitest";
import { render } from "../testing";
import { LongPressable } from "./LongPressable";

const wait = (duration: number) => act(() => new Promise((resolve) => setTimeout(resolve, duration)));

test("a finger that stops a moving list presses nothing, but a list that a new message scrolls can be held", async () => {
  let presses = 0;
  render(<LongPressable onLongPress={() => presses++} delay={120} />);
  const row = document.querySelector("div > div")!;
  const touch = (type: string) =>
    act(() => row.dispatchEvent(new PointerEvent(type, { bubbles: true, pointerType: "touch", isPrimary: true })));
  touch("pointerdown");
  touch("pointercancel");
  for (let i = 0; i < 2; i++) row.dispatchEvent(new Event("scroll"));
  touch("pointerdown");
  await wait(180);
  expect(presses).toBe(0);
  row.dispatchEvent(new Event("scroll"));
  touch("pointerdown");
  await wait(180);
  expect(presses).toBe(1);
});
