// Holds the start to its budgets: all JavaScript and CSS that a browser really fetches from `dist/`, whichever import
// or preload asked for it. Run it after a build.
//   --modules [N]  also prints the N largest modules of each file
//   --why TEXT     prints the imports that bring the matching modules into the start
import { spawn } from "node:child_process";
import { readFileSync } from "node:fs";
import { delimiter, resolve } from "node:path";
import { setTimeout as sleep } from "node:timers/promises";
import { brotliCompressSync } from "node:zlib";
import { chromium } from "@playwright/test";
import { getLaunchOptions } from "./browser.mjs";
import { findFreePort } from "./findFreePort.mjs";

const FORM = { name: "Sign-in form", limit: 110 };
const SIGNED_IN = { name: "Signed in, until the messages show", goal: 280, limit: 330, maxFiles: 10 };

const [option, value] = process.argv.slice(2);
const modules = JSON.parse(readFileSync("dist/.vite/modules.json", "utf8"));
const sum = (numbers) => numbers.reduce((total, number) => total + number, 0);
const formatSize = (size) => `${size.toFixed(1).padStart(6)} kB`;

if (option === "--why") {
  const importers = new Map(modules.map(({ name, importer }) => [name, importer]));
  const trace = (name) => (name ? [name, ...trace(importers.get(name))] : []);
  for (const { name, importer } of modules)
    if (importer && name.includes(value)) console.log(trace(name).join("\n  < "));
  process.exit();
}

/** Serves `dist/` with the local platform, on the project's own Node. */
async function startServer() {
  const port = await findFreePort();
  const PATH = resolve("node_modules/.bin") + delimiter + process.env.PATH;
  const server = spawn("vite", ["preview"], {
    env: { ...process.env, PATH, PORT: port, PLATFORM_TEST: "1" },
    stdio: ["ignore", "ignore", "inherit"],
  });
  process.on("exit", () => server.kill());
  const url = `http://localhost:${port}`;
  while (!(await fetch(url).catch(() => null))) {
    if (server.exitCode !== null) throw new Error("The server did not start");
    await sleep(100);
  }
  return url;
}

const browser = await chromium.launch(getLaunchOptions());
const baseURL = await startServer();

/** The scripts and styles that are asked for until `selector` is on the page. Later prefetches delay nobody. */
async function listFiles(selector, open) {
  const page = await browser.newPage({ baseURL, viewport: { width: 1440, height: 900 } });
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
  return [...new Set(urls.map((url) => new URL(url).pathname.slice(1)))].filter((file) => /\.(js|css)$/.test(file));
}

const formFiles = await listFiles("input[type=password]", (page) => page.goto("/"));

const signedInFiles = await listFiles("[data-message-id]", async (page) => {
  const { accounts, guild_id, channel_id } = await (await page.request.post("/api/test/world", { data: {} })).json();
  const [{ token, user_id }] = accounts;
  const message = { data: { content: "Good **morning**" }, headers: { authorization: token } };
  await page.request.post(`/api/v1/channels/${channel_id}/messages`, message);
  await page.addInitScript((keys) => void Object.assign(localStorage, keys), { token, userId: user_id });
  await page.goto(`/channels/${guild_id}/${channel_id}`);
});
await browser.close();

/** A module's share of the compressed file is estimated from its share of the code. */
function printModules(file, size) {
  const inFile = modules.filter((module) => module.file === file).sort((a, b) => b.size - a.size);
  const length = sum(inFile.map((module) => module.size));
  for (const module of inFile.slice(0, Number(value ?? 20))) {
    console.log(`    ${formatSize((module.size / length) * size)}  ${module.name}`);
  }
}

const printed = new Set();
function check({ name, goal, limit, maxFiles = Infinity }, files) {
  const sizes = files.map((file) => brotliCompressSync(readFileSync(`dist/${file}`)).length / 1000);
  for (const [index, file] of files.entries()) {
    console.log(`${formatSize(sizes[index])}  ${file}`);
    if (option === "--modules" && !printed.has(file)) printModules(file, sizes[index]);
    printed.add(file);
  }
  const isMet = sum(sizes) <= limit && files.length <= maxFiles;
  const budget = goal ? `goal ${goal} kB, limit ${limit} kB in ${maxFiles} files` : `limit ${limit} kB`;
  console.log(`${isMet ? "✓" : "✗"} ${name}: ${sum(sizes).toFixed(1)} kB brotli in ${files.length} files; ${budget}\n`);
  return isMet;
}

process.exit([check(FORM, formFiles), check(SIGNED_IN, signedInFiles)].every(Boolean) ? 0 : 1);
