// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, onTestFinished, test, vi } from "vitest";
import { MenuList } from "./MenuList";

test.each([
  ["typing a letter focuses the first item that begins with it", "b", "Block"],
  ["typing the same letter again focuses the next such item", "bb", "Ban Member"],
  ["typing a word focuses the item that begins with it", "ban", "Ban Member"],
  ["typing a letter that matches no item leaves the focus where it was", "bax", "Ban Member"],
])("%s", (_, typed, expected) => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  const page = document.body.appendChild(document.createElement("div"));
  const root = createRoot(page);
  onTestFinished(() => {
    act(() => root.unmount());
    page.remove();
    vi.unstubAllGlobals();
  });
  act(() =>
    root.render(
      <MenuList>
        {["Add Friend", "Block", "Ban Member", "Change Nickname"].map((name) => (
          <button key={name} type="button" role="menuitem">
            {name}
          </button>
        ))}
      </MenuList>,
    ),
  );
  for (const key of typed) {
    const target = page.contains(document.activeElement) ? document.activeElement! : page.firstElementChild!;
    target.dispatchEvent(new KeyboardEvent("keydown", { key, bubbles: true }));
  }
  expect(document.activeElement?.textContent).toBe(expected);
});
