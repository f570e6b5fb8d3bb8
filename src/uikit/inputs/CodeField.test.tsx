// @vitest-environment happy-dom
import { act, useState } from "react";
import { expect, test } from "vitest";
import { render } from "../testing";
import { CodeField } from "./CodeField";

function Form() {
  const [code, setCode] = useState("");
  return (
    <>
      <CodeField value={code} onChange={(event) => setCode(event.target.value)} />
      <output>{code}</output>
    </>
  );
}

test("a code arrives without the blanks that came with it, and the caret stays in its place", () => {
  render(<Form />);
  const field = document.querySelector("input")!;
  const type = (text: string, caret = text.length) =>
    act(() => {
      // Past React's own property, as a key press is.
      Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, "value")!.set!.call(field, text);
      field.setSelectionRange(caret, caret);
      field.dispatchEvent(new Event("input", { bubbles: true }));
    });
  type(" 291\u00a0354\n");
  expect([field.value, document.querySelector("output")?.textContent]).toEqual(["291354", "291354"]);
  type("29 1354", 3);
  expect([field.value, field.selectionStart]).toEqual(["291354", 2]);
});
