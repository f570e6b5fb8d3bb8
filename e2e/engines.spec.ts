// Checks in Firefox and WebKit only what behaves differently there than in Chromium.
import { once } from "node:events";
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { expect, test } from "@playwright/test";
import { ENGINES, type Engine, enter, newLine, type Point, type } from "./engines";
import { callApi, openWorld, type Person } from "./world";

/** Signs in with a stored session, and adds `stored` to the local storage. */
async function openAs(engine: Engine, { token, user_id }: Person, url: string, stored: Record<string, string> = {}) {
  // The browser shows this file as text, so the app doesn't start before the session is stored.
  await engine.open(new URL("/sw.js", url).href);
  await engine.read(`Object.assign(localStorage, ${JSON.stringify({ token, userId: user_id, ...stored })}).length`);
  await engine.open(url);
}

for (const { name, packages, isInstalled, launch } of ENGINES) {
  test(`${name}: messages are sent and received, and selected text can be copied`, async ({ page, baseURL }) => {
    test.skip(!isInstalled, `${name} isn't installed (Debian: ${packages})`);
    const { accounts, guild_id, channel_id } = await openWorld(page);
    const [ada, ben] = accounts;
    const engine = await launch();
    const expectSoon = (expression: string) => expect.poll(() => engine.read(expression), { intervals: [100] });
    try {
      await openAs(engine, ada, `${baseURL}/channels/${guild_id}/${channel_id}`);
      await expectSoon(`Boolean(document.querySelector("textarea"))`).toBe(true);

      // WebKit stops redrawing some generated content once style sheets have been added.
      await new Promise((done) => setTimeout(done, 3000));
      await engine.read(`document.querySelector("textarea").focus()`);
      await engine.press([...type("one"), ...newLine(), ...type("two"), ...newLine(), ...type("three")]);
      await expectSoon(`document.querySelector("textarea").parentElement.clientHeight`).toBeGreaterThanOrEqual(60);
      await engine.press(enter());
      const newest = `[...document.querySelectorAll("[data-message-id]")].at(-1)?.innerText`;
      await expectSoon(newest).toContain("one\ntwo\nthree");
      await callApi(page, ben, "POST", `/channels/${channel_id}/messages`, { content: "Received" });
      await expectSoon(newest).toContain("Received");

      // Firefox reserves no room for scrollbars that lie over the content.
      const newestRow = `[...document.querySelectorAll("[data-message-id]")].at(-1)`;
      const room = `${newestRow}.closest("[style*=overflow]").getBoundingClientRect().right -
        ${newestRow}.getBoundingClientRect().right`;
      await expectSoon(room).toBeGreaterThanOrEqual(8);

      // After a click and typing in a field, Firefox returns no text for a selection elsewhere.
      const words = `[...${newestRow}.querySelectorAll("*")].findLast((part) => part.textContent === "Received")`;
      const startOf = async (element: string) =>
        (await engine.read(`[${element}.getBoundingClientRect()].map(({ x, y }) => [x + 1, y + 10])[0]`)) as Point;
      const field = await startOf(`document.querySelector("textarea")`);
      await engine.drag(field, field);
      await engine.press(type("x"));
      const [x, y] = await startOf(words);
      const [, above] = await startOf(`[...document.querySelectorAll("[data-message-id]")].at(-2)`);
      await engine.drag([x, above + 20], [x + 200, y]);
      // In WebKit, a selection that begins in another message would be lost with the focus on the pressed one.
      await engine.rightClick([x + 10, y]);
      await expectSoon(`document.querySelector("[role=menuitem]")?.innerText`).toMatch(/^Copy\n/);

      const select = `[getComputedStyle(document.body)].map((style) => style.userSelect || style.webkitUserSelect)[0]`;
      await expectSoon(select).toBe("none");
      const hasThinBars = `CSS.supports("selector(::-webkit-scrollbar-thumb)") || getComputedStyle(
        document.querySelector("[data-message-id]").closest("[style*=overflow]")).scrollbarWidth === "thin"`;
      await expectSoon(hasThinBars).toBe(true);
    } finally {
      await engine.close();
    }
  });
}

test("WebKit: after Back, a draft is as another window has left it", async ({ page, baseURL }) => {
  const { packages, isInstalled, launch } = ENGINES[1]!;
  test.skip(!isInstalled, `WebKit isn't installed (Debian: ${packages})`);
  const { accounts, guild_id, channel_id } = await openWorld(page);
  const engine = await launch();
  const text = `document.querySelector("textarea")?.value`;
  try {
    await openAs(engine, accounts[0], `${baseURL}/channels/${guild_id}/${channel_id}`);
    await expect.poll(() => engine.read(text)).toBe("");
    await engine.read(`document.querySelector("textarea").focus()`);
    await engine.press(type("Dear"));
    await engine.open(`${baseURL}/sw.js`);
    const draft = `localStorage["DraftStore/${accounts[0].user_id}:${channel_id}"]`;
    expect(await engine.read(draft)).toBe('"Dear"');
    await engine.read(`(${draft} = '"Dear Ben"')`);
    await engine.read("history.back()");
    // While the page starts anew, nothing can be read from it.
    await expect.poll(() => engine.read(text).catch(() => null)).toBe("Dear Ben");
  } finally {
    await engine.close();
  }
});

test("Firefox: a theme's filters, masks and fills load nothing from other servers", async ({ page, baseURL }) => {
  const { packages, isInstalled, launch } = ENGINES[0]!;
  test.skip(!isInstalled, `Firefox isn't installed (Debian: ${packages})`);
  const { accounts, guild_id, channel_id } = await openWorld(page);
  const heard: (string | undefined)[] = [];
  const stranger = createServer(({ url }, answer) => {
    heard.push(url);
    answer.end();
  }).listen(0);
  await once(stranger, "listening");
  // Firefox loads such a document and the style sheet that it names, whatever the page's policy says.
  const { port } = stranger.address() as AddressInfo;
  const tell = (name: string) => `url("data:text/xml,<?xml-stylesheet href='http://localhost:${port}/${name}'?><a>#f")`;
  const properties = ["filter", "mask", "clip-path", "fill"];
  const customThemeCss = `main { --applied: 1 } ${properties.map((name) => `* { ${name}: ${tell(name)} }`).join(" ")}`;
  const engine = await launch();
  try {
    const AccessibilityStore = JSON.stringify({ customThemeCss });
    await openAs(engine, accounts[0], `${baseURL}/channels/${guild_id}/${channel_id}`, { AccessibilityStore });
    const isApplied = `getComputedStyle(document.querySelector("main") ?? document.body).getPropertyValue("--applied")`;
    await expect.poll(() => engine.read(isApplied)).toBe("1");
    await new Promise((done) => setTimeout(done, 1000));
    expect(heard).toEqual([]);
  } finally {
    await engine.close();
    stranger.close();
  }
});

// Without a screen, Firefox never has the focus, as if another window were in use.
test("Firefox: if the open channel is deleted while another window is in use, further typing isn't sent", async ({
  page,
  baseURL,
}) => {
  const { packages, isInstalled, launch } = ENGINES[0]!;
  test.skip(!isInstalled, `Firefox isn't installed (Debian: ${packages})`);
  const { accounts, guild_id, channel_id } = await openWorld(page);
  const [ada, ben] = accounts;
  const { id } = await callApi(page, ada, "POST", `/guilds/${guild_id}/channels`, { name: "staff", type: 0 });
  const engine = await launch();
  const field = (name: string) => `document.querySelector("textarea[placeholder='Message #${name}']")`;
  const expectSoon = (expression: string) => expect.poll(() => engine.read(expression), { intervals: [100] });
  try {
    await openAs(engine, ben, `${baseURL}/channels/${guild_id}/${id}`);
    await expectSoon(`document.activeElement === ${field("staff")}`).toBe(true);
    await engine.press(type("half a"));
    await callApi(page, ada, "DELETE", `/channels/${id}`);
    await expectSoon(`Boolean(${field("general")})`).toBe(true);
    await engine.press([...type(" word"), ...enter()]);
    await new Promise((done) => setTimeout(done, 1000));
    expect(await callApi(page, ada, "GET", `/channels/${channel_id}/messages`)).toEqual([]);
  } finally {
    await engine.close();
  }
});
