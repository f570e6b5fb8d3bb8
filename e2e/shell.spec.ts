import { expect, type Page, test } from "@playwright/test";
import { openAs, openWorld } from "./people.ts";

/** A desktop shell that records its calls. `emit` calls the listener of one of its "on" members. */
async function useDesktopShell(page: Page, version = "2.0.0") {
  const calls: string[] = [];
  await page.exposeFunction("record", (call: string) => calls.push(call));
  await page.addInitScript((version) => {
    const listeners = {};
    const bridge = {
      platform: "win32",
      listeners,
      getDesktopInfo: async () => ({ os: "win32", osVersion: "10.0.22000", arch: "arm64", version }),
    };
    for (const name of ["windowMinimize", "windowClose", "openExternal", "spellcheckReplaceMisspelling"]) {
      Reflect.set(bridge, name, async (value = "") => Reflect.get(window, "record")(`${name} ${value}`.trim()));
    }
    for (const name of ["onDeepLink", "onRpcNavigate", "onTextareaContextMenu", "onWindowMaximizeChange"]) {
      Reflect.set(bridge, name, (listener: unknown) => void Reflect.set(listeners, name, listener));
    }
    window.nembraDesktop = bridge;
  }, version);
  async function emit(name: string, value: unknown) {
    await page.waitForFunction((name) => Reflect.get(window.nembraDesktop!, "listeners")[name], name);
    await page.evaluate(({ name, value }) => Reflect.get(window.nembraDesktop!, "listeners")[name](value), {
      name,
      value,
    });
  }
  return { calls, emit };
}

test("a shell that is too old is offered the update, and can still be closed", async ({ page }) => {
  const { calls } = await useDesktopShell(page, "1.2.1");
  await page.goto("/login");
  await page.getByRole("button", { name: "Download Update" }).click();
  await page.getByRole("button", { name: "Close window" }).click();
  await expect
    .poll(() => calls)
    .toEqual(["openExternal https://nembra.example/dl/desktop/stable/win32/arm64/latest/setup", "windowClose"]);
});

test("the text-field menu, deep links and the title bar", async ({ page }) => {
  const { accounts, guild_id, channel_id } = await openWorld(page);
  const { calls, emit } = await useDesktopShell(page);
  await openAs(page, accounts[0], `/channels/${guild_id}/${channel_id}`);
  const composer = page.locator("[data-channel-textarea]");
  await composer.fill("helo");
  await composer.press("Control+a");
  const { x, y } = (await composer.boundingBox())!;
  const request = { x: x + 10, y: y + 10, misspelledWord: "helo", suggestions: ["hello"], editFlags: { canCut: true } };
  await emit("onTextareaContextMenu", request);
  await expect(page.getByRole("menuitem", { name: "Paste" })).toBeDisabled();
  await page.getByRole("menuitem", { name: "Cut" }).click();
  await expect(composer).toHaveValue("");
  await emit("onTextareaContextMenu", request);
  await page.getByRole("menuitem", { name: "hello" }).click();
  await expect(composer).toBeFocused();

  await emit("onRpcNavigate", "//evil.example/channels/1");
  await emit("onDeepLink", `nembra://users/${accounts[1].user_id}`);
  await expect(page.getByRole("dialog")).toBeVisible();
  await expect(page).toHaveURL("/channels/@me");

  // Behind a dialog too.
  await page.getByRole("button", { name: "Minimize window" }).click();
  await emit("onWindowMaximizeChange", true);
  await expect(page.getByRole("button", { name: "Restore window" })).toBeVisible();
  await expect.poll(() => calls).toEqual(["spellcheckReplaceMisspelling hello", "windowMinimize"]);
});
