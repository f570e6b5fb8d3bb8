// Runs the benchmarks and compares them with their goals. Each figure is a ratio to a baseline taken in the same run,
// because machines differ. `npm run bench -- events` runs only the measures of events.ts, and
// `npm run bench -- events presence` only those of them whose name contains "presence".
import { spawnSync } from "node:child_process";
import { readdirSync } from "node:fs";
import { resolve } from "node:path";
import { build, loadConfigFromFile } from "vite";

process.env.NODE_ENV = "production";

const NO_MEASURES = ["run.ts", "runMeasures.ts", "client.ts", "Measure.ts"];
const files = readdirSync(import.meta.dirname).filter((file) => file.endsWith(".ts") && !NO_MEASURES.includes(file));
const [filePrefix = "", namePart = ""] = process.argv.slice(2);
const wanted = files.filter((file) => file.startsWith(filePrefix));
if (wanted.length === 0) throw new Error(`No measures in ${filePrefix}. There are: ${files.join(", ")}`);
const outDir = resolve("node_modules/.cache/bench");

// The measures run the client's own code, built as for a release.
const { config } = (await loadConfigFromFile({ command: "build", mode: "production" }))!;
const input = wanted.map((file) => `scripts/bench/${file}`);
await build({
  ...config,
  configFile: false,
  logLevel: "warn",
  build: { ssr: true, outDir, emptyOutDir: true, rolldownOptions: { input } },
});

const isMet = wanted.map((file) => {
  const built = resolve(outDir, file.replace(/ts$/, "js"));
  return (
    spawnSync(process.execPath, ["scripts/bench/runMeasures.ts", built, namePart], { stdio: "inherit" }).status === 0
  );
});
process.exit(isMet.every(Boolean) ? 0 : 1);
