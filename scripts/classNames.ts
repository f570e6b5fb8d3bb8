import { globSync } from "node:fs";
import { basename } from "node:path";

const sheets = globSync("src/**/*.module.css").map((file) => basename(file));
const repeated = sheets.find((sheet, index) => sheets.includes(sheet, index + 1));
if (repeated) throw new Error(`Two style sheets are called ${repeated}, so their classes would have the same names.`);

/** "MessageRow_mentioned": people's own styles refer to it, so it stays the same from build to build. */
export const nameClass = (name: string, file: string): string =>
  `${basename(file.replace(/\?.*/, ""), ".module.css")}_${name}`;
