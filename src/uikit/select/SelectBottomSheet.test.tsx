// @vitest-environment happy-dom
import { act } from "react";
import { expect, test, vi } from "vitest";
import { render } from "../testing";
import { SelectBottomSheet } from "./SelectBottomSheet";

test("a long list opens at the chosen option, and can be searched", () => {
  const show = vi.spyOn(HTMLElement.prototype, "scrollIntoView").mockReturnValue();
  const options = Array.from({ length: 200 }, (_, value) => ({ value, label: `Option ${value}` }));
  const shown = () => [...document.querySelectorAll("[aria-pressed]")].map((row) => row.textContent);
  render(
    <SelectBottomSheet
      id="select"
      options={options}
      selected={[options[150]!]}
      isMulti={false}
      isSearchable
      onToggle={() => {}}
    />,
  );
  act(() => document.querySelector("button")!.click());
  expect(show.mock.contexts).toEqual([document.querySelector("[aria-pressed=true]")]);

  const field = document.querySelector("input")!;
  act(() => {
    Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, "value")!.set!.call(field, "n 19");
    field.dispatchEvent(new Event("input", { bubbles: true }));
  });
  expect(shown()).toEqual(["Option 19", ...options.slice(190).map(({ label }) => label)]);
});
