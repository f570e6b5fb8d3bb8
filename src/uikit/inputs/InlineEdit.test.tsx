// @vitest-environment happy-dom
import { act } from "react";
import { expect, test } from "vitest";
import { render } from "../testing";
import { InlineEdit } from "./InlineEdit";

test("leaving the field unchanged doesn't undo what another user has changed meanwhile", () => {
  const saved: string[] = [];
  const view = (value: string) => <InlineEdit aria-label="Name" value={value} onSave={(text) => saved.push(text)} />;
  const draw = render(view("smile"));
  act(() => document.querySelector("button")!.click());
  draw(view("grin"));
  act(() => document.querySelector("input")!.blur());
  expect([saved, document.querySelector("button")?.textContent]).toEqual([[], "grin"]);
});
