import { type Plugin, parseAst } from "vite";

/** Whether a file only names classes of a style sheet, none by a computed name or a word that can't name a variable. */
function isNamingOnly(styles: string, code: string): boolean {
  if (new RegExp(`(?<!/)\\b${styles}\\b(?!\\.\\w| from ")`).test(code)) return false;
  const names = Array.from(code.matchAll(new RegExp(`\\b${styles}\\.(\\w+)`, "g")), ([, name]) => name);
  try {
    return !!parseAst(`let ${[...new Set(names)].join()}`);
  } catch {
    return false;
  }
}

/**
 * Puts each class name where it is used. As members of one object for each style sheet they would be looked up whenever
 * something is drawn, and take two names each.
 */
export const classNames = (): Plugin => ({
  name: "class-names",
  apply: "build",
  transform: {
    filter: { id: /\/src\/.*\.tsx?$/, code: ".module.css" },
    handler: (code) =>
      code.replace(/^import (\w+) from (?=".+\.module\.css")/gm, (statement, styles: string) =>
        isNamingOnly(styles, code) ? `import * as ${styles} from ` : statement,
      ),
  },
});
