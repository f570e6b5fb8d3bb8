// Checks every import against the table of layers in ARCHITECTURE.md, and that every component that uses translated
// strings is an observer; otherwise it would miss a change of language. Also finds class names without a style. The
// local platform has separate rules.
import { globSync, readFileSync } from "node:fs";
import { dirname, join } from "node:path/posix";

const layers = [...readFileSync("ARCHITECTURE.md", "utf8").matchAll(/^\| `src\/([^`]+)\/`/gm)].map(([, path]) => path);
const patterns = layers.map((path) => new RegExp(`^src/(${path.replace("*", "[^/]+")})/`));
const layerOf = (file) => {
  const floor = patterns.findIndex((pattern) => pattern.test(file));
  return floor < 0 ? undefined : { floor, name: patterns[floor].exec(file)[1] };
};

/** Returns the paths with slashes, also on Windows. */
const findFiles = (pattern) => globSync(pattern).map((file) => file.replaceAll("\\", "/"));

let faults = 0;
const report = (text) => {
  faults++;
  console.error(text);
};

for (const file of findFiles("src/**/*.{ts,tsx}")) {
  if (["src", "src/open"].includes(dirname(file)) || /\.test\.tsx?$/.test(file)) continue; // these may import anything
  const from = layerOf(file);
  if (!from) {
    report(`${file}: its folder is not in ARCHITECTURE.md`);
    continue;
  }
  const code = readFileSync(file, "utf8");
  if (/\.tsx$/.test(file) && /from "@lingui\/core\/macro"/.test(code) && /^export function [A-Z]/m.test(code)) {
    report(`${file}: uses texts of @lingui/core/macro, so it has to be an observer`);
  }
  if (/import \{[^}]*\blazy\b[^}]*\} from "react"/.test(code)) report(`${file}: use onDemand instead of lazy`);
  for (const [, styles, sheet] of code.matchAll(/import (\w+) from "([^"]+\.module\.css)"/g)) {
    const css = readFileSync(sheet.startsWith("@/") ? `src/${sheet.slice(2)}` : join(dirname(file), sheet), "utf8");
    const classes = new Set(css.match(/(?<=\.)[a-zA-Z_]\w*/g));
    for (const [, name] of code.matchAll(new RegExp(`(?<![\\w/.])${styles}\\.(\\w+)`, "g"))) {
      if (!classes.has(name)) report(`${file}: ${sheet} has no class ${name}`);
    }
  }
  for (const [, target] of code.matchAll(/(?:from|import)\s*\(?\s*"([.@][^"]*)"/g)) {
    const to = layerOf(target.startsWith("@/") ? `src/${target.slice(2)}` : join(dirname(file), target));
    if (to && (to.floor > from.floor || (to.floor === from.floor && to.name !== from.name))) {
      report(`${file}: ${from.name} may not import ${to.name}`);
    }
  }
}

// Checks the local platform: its files may not import each other in a circle, and only `app.ts` may import routes.
const importsOf = new Map();
for (const file of findFiles("server/**/*.ts")) {
  if (file.endsWith(".test.ts")) continue;
  const imports = [...readFileSync(file, "utf8").matchAll(/^(import type )?.*from "(\.[^"]*)";$/gm)]
    .map(([, isType, target]) => ({ isType, target: join(dirname(file), target) }))
    // Files of one folder may import each other's types.
    .filter(({ isType, target }) => target.startsWith("server/") && !(isType && dirname(target) === dirname(file)));
  importsOf.set(
    file,
    imports.map(({ target }) => target),
  );
}
const finished = new Set();
function findCircles(file, path) {
  if (path.includes(file))
    return report(`imports in a circle: ${[...path.slice(path.indexOf(file)), file].join(" → ")}`);
  if (finished.has(file)) return;
  for (const target of importsOf.get(file) ?? []) {
    if (/Routes\.ts$/.test(target) && file !== "server/app.ts") report(`${file}: only app.ts may import ${target}`);
    findCircles(target, [...path, file]);
  }
  finished.add(file);
}
for (const file of importsOf.keys()) findCircles(file, []);

// Finds files that an import can't tell apart: macOS and Windows ignore case, and imports leave the ending out.
const byImportPath = new Map();
for (const file of findFiles("{src,server,scripts,e2e}/**/*.*")) {
  const key = file.replace(/\.tsx?$/, "").toLowerCase();
  if (byImportPath.has(key)) report(`${file}: differs from ${byImportPath.get(key)} only in case or ending`);
  byImportPath.set(key, file);
}
process.exit(faults ? 1 : 0);
