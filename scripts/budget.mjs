// Holds the first load to its budget: all JavaScript and CSS that the page fetches before the sign-in form can be used.
import { readFileSync } from "node:fs";
import { brotliCompressSync } from "node:zlib";

const LIMIT_KB = 110;
const manifest = JSON.parse(readFileSync("dist/.vite/manifest.json", "utf8"));
const files = new Set();
const visit = (key) => {
  const chunk = manifest[key];
  if (!chunk) throw new Error(`The build has no chunk "${key}".`);
  if (files.has(chunk.file)) return;
  files.add(chunk.file);
  for (const css of chunk.css ?? []) files.add(css);
  for (const next of chunk.imports ?? []) visit(next);
};
for (const entry of ["index.html"]) visit(entry);

let total = 0;
for (const file of files) total += brotliCompressSync(readFileSync(`dist/${file}`)).length;
const kb = total / 1000;
console.log(`First load: ${kb.toFixed(1)} kB brotli in ${files.size} files, budget ${LIMIT_KB} kB`);
process.exit(kb > LIMIT_KB ? 1 : 0);
