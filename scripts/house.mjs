// Holds every import against the table of rooms in ARCHITECTURE.md: a folder imports only from those above it. And every
// view that looks its words up has to be an observer, or it keeps them when the language changes.
import { globSync, readFileSync } from "node:fs";
import { dirname, join } from "node:path/posix";

const rooms = [...readFileSync("ARCHITECTURE.md", "utf8").matchAll(/^\| `src\/([^`]+)\/`/gm)].map(([, path]) => path);
const patterns = rooms.map((path) => new RegExp(`^src/(${path.replace("*", "[^/]+")})/`));
const roomOf = (file) => {
  const floor = patterns.findIndex((pattern) => pattern.test(file));
  return floor < 0 ? undefined : { floor, name: patterns[floor].exec(file)[1] };
};

let faults = 0;
const report = (text) => {
  faults++;
  console.error(text);
};

for (const file of globSync("src/**/*.{ts,tsx}")) {
  if (dirname(file) === "src" || /\.test\.tsx?$/.test(file)) continue; // they may point anywhere
  const from = roomOf(file);
  if (!from) {
    report(`${file}: its folder is not in ARCHITECTURE.md`);
    continue;
  }
  const code = readFileSync(file, "utf8");
  if (/\.tsx$/.test(file) && /from "@lingui\/core\/macro"/.test(code) && /^export function [A-Z]/m.test(code)) {
    report(`${file}: uses texts of @lingui/core/macro, so it has to be an observer`);
  }
  for (const [, target] of code.matchAll(/(?:from|import)\s*\(?\s*"([.@][^"]*)"/g)) {
    const to = roomOf(target.startsWith("@/") ? `src/${target.slice(2)}` : join(dirname(file), target));
    if (to && (to.floor > from.floor || (to.floor === from.floor && to.name !== from.name))) {
      report(`${file}: ${from.name} may not import ${to.name}`);
    }
  }
}
process.exit(faults ? 1 : 0);
