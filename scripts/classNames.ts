import { globSync } from "node:fs";
import { basename } from "node:path";

const sheets = globSync("src/**/*.module.css").map((file) => basename(file));
const repeated = sheets.find((sheet, index) => sheets.includes(sheet, index + 1));
if (repeated) throw new Error(`Two style sheets are called ${repeated}, so their classes would have the same names.`);

/** Returns names like "MessageRow_mentioned". Users refer to them in custom CSS, so every build has the same ones. */
export const nameClass = (name: string, file: string): string =>
  `${basename(file.replace(/\?.*/, ""), ".module.css")}_${name}`;
