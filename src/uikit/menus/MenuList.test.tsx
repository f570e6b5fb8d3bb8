// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, onTestFinished, test, vi } from "vitest";
import { MenuList } from "./MenuList";

test.each([
  ["one letter goes to the first that begins with it", "b", "Block"],
  ["the same again to the next", "bb", "Ban Member"],
  ["a word to the one that begins with it", "ban", "Ban Member"],
  ["a word that nothing begins with stays where its letters led", "bax", "Ban Member"],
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
