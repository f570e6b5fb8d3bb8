// Prints what the client holds itself to, each figure as a ratio to a baseline taken in the same run, because machines
// differ. `npm run bench -- events` runs the measures of events.ts alone.
import { readdirSync } from "node:fs";
import { resolve } from "node:path";
import { build, loadConfigFromFile } from "vite";
import type { Measure } from "./Measure.ts";

process.env.NODE_ENV = "production";
console.info = () => {}; // the client's own words are not what is asked for

const NO_MEASURES = ["run.ts", "Measure.ts"];
const files = readdirSync(import.meta.dirname).filter((file) => file.endsWith(".ts") && !NO_MEASURES.includes(file));
const wanted = files.filter((file) => file.startsWith(process.argv[2] ?? ""));
const outDir = resolve("node_modules/.cache/bench");

// The measures run the client's own code, built as it is for people.
const { config } = (await loadConfigFromFile({ command: "build", mode: "production" }))!;
const input = wanted.map((file) => `scripts/bench/${file}`);
await build({
  ...config,
  configFile: false,
  logLevel: "warn",
  build: { ssr: true, outDir, emptyOutDir: true, rolldownOptions: { input } },
});

let missed = 0;
for (const file of wanted) {
  const { measures } = (await import(`${outDir}/${file.replace(/ts$/, "js")}`)) as { measures: Measure[] };
  for (const { name, baseline, goal, run } of measures) {
    const taken = await run();
    const ratio = taken.measured / taken.baseline;
    if (ratio > goal) missed++;
    console.log(`${ratio > goal ? "✗" : "✓"} ${ratio.toFixed(2)} × ${baseline}, goal ${goal} ×: ${name}`);
  }
}
process.exit(missed ? 1 : 0);
