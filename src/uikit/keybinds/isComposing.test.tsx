// @vitest-environment happy-dom
import { act, useState } from "react";
import { expect, test } from "vitest";
import { TagsField } from "../inputs/TagsField";
import { useEscape } from "../layers/useEscape";
import { render } from "../testing";

function Search() {
  const [tags, setTags] = useState<string[]>([]);
  const [isOpen, setIsOpen] = useState(true);
  useEscape(isOpen, () => setIsOpen(false));
  return (
    <>
      <TagsField value={tags} onChange={setTags} />
      <output>{`${tags} ${isOpen ? "open" : "closed"}`}</output>
    </>
  );
}

test.each<[browser: string, mark: KeyboardEventInit]>([
  ["Chromium and Firefox, where the word is still being composed", { isComposing: true, keyCode: 229 }],
  ["Safari, where it has ended just before", { isComposing: false, keyCode: 229 }],
])("the keys that end a word of an input method do nothing else: %s", (_, mark) => {
  render(<Search />);
  const field = document.querySelector("input")!;
  const press = (key: string, init?: KeyboardEventInit) =>
    act(() => field.dispatchEvent(new KeyboardEvent("keydown", { key, bubbles: true, cancelable: true, ...init })));
  act(() => {
    Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, "value")!.set!.call(field, "日本");
    field.dispatchEvent(new Event("input", { bubbles: true }));
  });
  const shown = () => [document.querySelector("output")?.textContent, field.value];
  press("Escape", mark);
  press("Enter", mark);
  // The word is already a tag, while it is still in the field.
  expect(shown()).toEqual(["日本 open", "日本"]);
  press("Enter");
  press("Escape");
  expect(shown()).toEqual(["日本 closed", ""]);
});
