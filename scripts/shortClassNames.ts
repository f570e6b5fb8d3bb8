import { globSync } from "node:fs";
import { resolve } from "node:path";

/**
 * Names the classes of CSS modules by the number of their file and their place in it. Unlike hashes, which stand once
 * in the styles and once in the script, such names compress to almost nothing.
 */
export function createClassNamer() {
  const files = globSync("src/**/*.module.css").sort();
  const modules = new Map(files.map((file, index) => [resolve(file), { index, names: [] as string[] }]));
  return (name: string, file: string): string => {
    const module = modules.get(resolve(file.replace(/\?.*/, "")));
    if (!module) throw new Error(`${file} is a CSS module outside src/`);
    if (!module.names.includes(name)) module.names.push(name);
    return `_${module.index.toString(36).padStart(2, "0")}_${module.names.indexOf(name).toString(36)}`;
  };
}
