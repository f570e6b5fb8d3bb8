// Fails if the start exceeds its budgets. It counts all JavaScript and CSS that a browser really fetches, whether
// imported or preloaded. The build is read from `dist/`, or from the folder named by `PAGES`.
//   --modules [N]  also prints the N largest modules of each file
//   --why TEXT     prints the imports that bring the matching modules into the start
import { spawn } from "node:child_process";
import { readFileSync } from "node:fs";
import { delimiter, resolve } from "node:path";
import { setTimeout as sleep } from "node:timers/promises";
import { chromium } from "@playwright/test";
import { getLaunchOptions } from "./browser.mjs";
import { findFreePort } from "./findFreePort.mjs";
import { getCompressedSize, listFormFiles, listSignedInFiles, PHONE, SIGNED_IN_GOAL } from "./startFiles.mjs";

const FORM = { name: "Sign-in form", limit: 110 };
const SIGNED_IN = { name: "Signed in, until the messages show", goal: SIGNED_IN_GOAL, limit: 330, maxFiles: 10 };
/** The limits of `SIGNED_IN` on a phone: there, fetching later parts of the program too early costs half a second. */
const ON_PHONE = { ...SIGNED_IN, name: "The same on a phone" };

const [option, value] = process.argv.slice(2);
const pages = process.env.PAGES ?? "dist";
const modules = JSON.parse(readFileSync(`${pages}/.vite/modules.json`, "utf8"));
const sum = (numbers) => numbers.reduce((total, number) => total + number, 0);
const formatSize = (size) => `${size.toFixed(1).padStart(6)} kB`;

if (option === "--why") {
  const importers = new Map(modules.map(({ name, importer }) => [name, importer]));
  const trace = (name) => (name ? [name, ...trace(importers.get(name))] : []);
  for (const { name, importer } of modules)
    if (importer && name.includes(value)) console.log(trace(name).join("\n  < "));
  process.exit();
}

/** Serves the build with the local platform, on the project's own Node. */
async function startServer() {
  const port = await findFreePort();
  const PATH = resolve("node_modules/.bin") + delimiter + process.env.PATH;
  // Vite's process lock may still be held by the tests' server, which was killed just before.
  const server = spawn("vite", ["preview", "--bypass-lock", "--outDir", pages], {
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

const formFiles = await listFormFiles(browser, baseURL);
const signedInFiles = await listSignedInFiles(browser, baseURL);
const phoneFiles = await listSignedInFiles(browser, baseURL, PHONE);
await browser.close();

/** Prints a file's largest modules. Their compressed sizes are estimated from their shares of the code. */
function printModules(file, size) {
  const inFile = modules.filter((module) => module.file === file).sort((a, b) => b.size - a.size);
  const length = sum(inFile.map((module) => module.size));
  for (const module of inFile.slice(0, Number(value ?? 20))) {
    console.log(`    ${formatSize((module.size / length) * size)}  ${module.name}`);
  }
}

const printed = new Set();
function check({ name, goal, limit, maxFiles = Infinity }, files) {
  const sizes = files.map((file) => getCompressedSize(`${pages}/${file}`));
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

const results = [check(FORM, formFiles), check(SIGNED_IN, signedInFiles), check(ON_PHONE, phoneFiles)];
process.exit(results.every(Boolean) ? 0 : 1);
