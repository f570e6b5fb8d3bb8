// Holds the first load to its budget: all JavaScript and CSS that a browser really fetches before anybody has touched
// the sign-in form, whichever import or preload asked for it. Run it after a build.
import { execSync } from "node:child_process";
import { existsSync, readFileSync } from "node:fs";
import { brotliCompressSync } from "node:zlib";
import { chromium } from "@playwright/test";

const LIMIT_KB = 110;
const ORIGIN = "http://nembra.localhost";

const executablePath =
  process.env.CHROMIUM ?? execSync("command -v chromium || command -v google-chrome", { encoding: "utf8" }).trim();
const browser = await chromium.launch({ executablePath });
const page = await browser.newPage();
const sizes = new Map();

await page.route(`${ORIGIN}/**`, (route) => {
  const { pathname } = new URL(route.request().url());
  if (pathname.startsWith("/api/")) return route.fulfill({ json: { api_code_version: 1, endpoints: {}, captcha: {} } });
  const path = existsSync(`dist${pathname}`) && pathname !== "/" ? `dist${pathname}` : "dist/index.html";
  if (/\.(js|css)$/.test(path)) sizes.set(path, brotliCompressSync(readFileSync(path)).length / 1000);
  return route.fulfill({ path });
});
await page.goto(ORIGIN);
await page.getByLabel("Email").waitFor();
await page.waitForLoadState("networkidle");
await browser.close();

const total = [...sizes.values()].reduce((sum, size) => sum + size, 0);
for (const [path, size] of sizes) console.log(`${size.toFixed(1).padStart(6)} kB  ${path}`);
console.log(`First load: ${total.toFixed(1)} kB brotli, budget ${LIMIT_KB} kB`);
process.exit(total > LIMIT_KB ? 1 : 0);
