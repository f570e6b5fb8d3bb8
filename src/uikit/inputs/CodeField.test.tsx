// @vitest-environment happy-dom
import { act, useState } from "react";
import { expect, test } from "vitest";
import { render } from "../testing";
import { CodeField } from "./CodeField";

function Form({ isMailed }: { isMailed?: boolean }) {
  const [code, setCode] = useState("");
  return (
    <>
      <CodeField isMailed={isMailed} value={code} onChange={(event) => setCode(event.target.value)} />
      <output>{code}</output>
    </>
  );
}

function type(text: string, caret = text.length) {
  const field = document.querySelector("input")!;
  act(() => {
    // Sets the value past React's own property, as a key press does.
    Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, "value")!.set!.call(field, text);
    field.setSelectionRange(caret, caret);
    field.dispatchEvent(new Event("input", { bubbles: true }));
  });
  return field;
}

test("spaces are removed from a pasted code, and the caret stays in its place", () => {
  render(<Form />);
  const field = type(" 291\u00a0354\n");
  expect([field.value, document.querySelector("output")?.textContent]).toEqual(["291354", "291354"]);
  type("29 1354", 3);
  expect([field.value, field.selectionStart]).toEqual(["291354", 2]);
});

test("a mailed code may be typed in small letters and without its hyphen", () => {
  render(<Form isMailed />);
  const field = type("k2377un7");
  expect([field.value, field.selectionStart]).toEqual(["K237-7UN7", 9]);
  expect(document.querySelector("output")?.textContent).toBe("K237-7UN7");
  expect(type("k237-7").value).toBe("K237-7");
});
