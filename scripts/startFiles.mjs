// Finds the files that a browser really fetches at the start, whether imported or preloaded.
import { readFileSync } from "node:fs";
import { brotliCompressSync } from "node:zlib";

/** The most that a signed-in start should fetch, in kB. The benchmark fails above it, `budget.mjs` allows more. */
export const SIGNED_IN_GOAL = 310;

const LAPTOP = { viewport: { width: 1440, height: 900 } };
export const PHONE = { viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true };

/** Returns the scripts and styles requested before `selector` is on the page. Later ones don't delay the start. */
async function listFiles(browser, baseURL, selector, open, device = LAPTOP) {
  const page = await browser.newPage({ baseURL, ...device });
  await page.addInitScript((selector) => {
    new MutationObserver((_changes, observer) => {
      if (!document.querySelector(selector)) return;
      performance.mark("shown");
      observer.disconnect();
    }).observe(document, { childList: true, subtree: true });
  }, selector);
  await open(page);
  await page.locator(selector).first().waitFor();
  await page.waitForLoadState("networkidle");
  const urls = await page.evaluate(() => {
    const [shown] = performance.getEntriesByName("shown");
    return performance
      .getEntriesByType("resource")
      .flatMap((file) => (file.startTime < shown.startTime ? file.name : []));
  });
  await page.close();
  const files = new Set(urls.map((url) => new URL(url).pathname.slice(1)));
  return [...files].filter((file) => /\.(js|css)$/.test(file));
}

export const listFormFiles = (browser, baseURL) =>
  listFiles(browser, baseURL, "input[type=password]", (page) => page.goto("/"));

export const listSignedInFiles = (browser, baseURL, device) =>
  listFiles(
    browser,
    baseURL,
    "[data-message-id]",
    async (page) => {
      const { accounts, guild_id, channel_id } = await (
        await page.request.post("/api/test/world", { data: {} })
      ).json();
      const [{ token, user_id }] = accounts;
      const content = "Good **morning**\n```js\nlet tide = 1;\n```";
      const message = { data: { content }, headers: { authorization: token } };
      await page.request.post(`/api/v1/channels/${channel_id}/messages`, message);
      await page.addInitScript((keys) => void Object.assign(localStorage, keys), { token, userId: user_id });
      await page.goto(`/channels/${guild_id}/${channel_id}`);
    },
    device,
  );

/** In kB. */
export const getCompressedSize = (path) => brotliCompressSync(readFileSync(path)).length / 1000;
