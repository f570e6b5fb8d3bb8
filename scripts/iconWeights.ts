import { pathToFileURL } from "node:url";
import type { ReactElement } from "react";
import { type ESTree, type Plugin, parseAst, Visitor } from "vite";
import { virtualModule } from "./virtualModule.ts";

const ICONS = "@phosphor-icons/react";
const ICON_IMPORT = /import \{ (?:\w+ as )?(\w+) \} from "@phosphor-icons\/react\/dist\/csr\/(\w+)";/g;
/** Icons that follow the reading direction, like a back arrow. The style sheet mirrors them in Arabic and Hebrew. */
const DIRECTED = /^((?!TextAlign)\w+(Left|Right)|PaperPlaneTilt|SignIn|SignOut|ShareFat)$/;
/** The design uses three of the library's six weights. */
const WEIGHTS = ["regular", "bold", "fill"];

const FACTORY = "virtual:create-icon";
/** Memoized, as the buttons around icons are redrawn far more often than the icons change. */
const FACTORY_CODE = `
import { createElement, memo } from "react";
export const createIcon = (paths, fixedProps) =>
  memo(({ size = "1em", color = "currentColor", weight = "regular", children, ...rest }) =>
    createElement(
      "svg",
      { width: size, height: size, fill: color, viewBox: "0 0 256 256", ...rest, ...fixedProps },
      children,
      ...(paths[weight] ?? Object.values(paths)[0]).map((d) => createElement("path", { d })),
    ),
  );`;

/** Returns the weights that an element may show: "regular" by default, a literal one, or `any` if it is computed. */
function readWeights({ attributes }: ESTree.JSXOpeningElement, any: string[]): string[] {
  const last = attributes.findLast((one) => one.type === "JSXSpreadAttribute" || one.name.name === "weight");
  if (!last) return ["regular"];
  return last.type === "JSXAttribute" && last.value?.type === "Literal" ? [last.value.value] : any;
}

/**
 * Returns the weights in which each icon of a file may be drawn. An icon that is passed on as a value may get any
 * weight, unless the file narrows that with a comment like `// @icon-weights bold fill`.
 */
function findWeights(code: string, id: string): Map<string, Set<string>> {
  const passedOn = /^\/\/ @icon-weights (.+)$/m.exec(code)?.[1]?.split(" ") ?? WEIGHTS;
  const used = new Map<string, Set<string>>();
  const add = (name: string, weights: string[]) => used.set(name, new Set([...(used.get(name) ?? []), ...weights]));
  new Visitor({
    Identifier: ({ name }) => void add(name, passedOn),
    JSXOpeningElement: (node) =>
      void (node.name.type === "JSXIdentifier" && add(node.name.name, readWeights(node, passedOn))),
  }).visit(parseAst(code.replace(ICON_IMPORT, ""), { lang: id.endsWith("x") ? "tsx" : "ts" }));
  return used;
}

/** Rounds to a tenth of a unit. An icon is 256 units wide, so the difference can't be seen. */
function roundPath(path: string): string {
  let last = "";
  return path.replace(/,?(-?(?:\d+\.?\d*|\.\d+))|[a-z]/gi, (command, number?: string) => {
    const rounded = number && String(Number(Number(number).toFixed(1))).replace(/^(-?)0\./, "$1.");
    // Before a sign or a second decimal point, a number needs no comma.
    const isJoined = !last || rounded?.startsWith("-") || (rounded?.startsWith(".") && last.includes("."));
    last = rounded ?? "";
    return rounded ? (isJoined ? rounded : `,${rounded}`) : command;
  });
}

async function readPaths(icon: string, weight: string): Promise<string[]> {
  const { default: drawings } = await import(pathToFileURL(`node_modules/${ICONS}/dist/defs/${icon}.es.js`).href);
  const paths: ReactElement<{ d: string }>[] = [drawings.get(weight).props.children].flat();
  if (paths.some(({ type }) => type !== "path")) throw new Error(`The icon ${icon} is not made of paths alone.`);
  return paths.map(({ props }) => roundPath(props.d));
}

/**
 * Replaces each import of an icon with the paths of only those weights that the file draws. Repeated paths add almost
 * nothing to the compressed size, and lazy chunks need no shared file for each icon.
 */
export const iconWeights = (): Plugin => ({
  name: "icon-weights",
  enforce: "pre",
  ...virtualModule(FACTORY, FACTORY_CODE),
  transform: {
    filter: { id: /\/src\/.*\.tsx?$/, code: `${ICONS}/dist/csr/` },
    async handler(code, id) {
      const used = findWeights(code, id);
      let inlined = `import { createIcon } from "${FACTORY}";${code}`;
      for (const [statement, name, icon] of code.matchAll(ICON_IMPORT)) {
        const paths: Record<string, string[]> = {};
        for (const weight of used.get(name!) ?? []) {
          if (!WEIGHTS.includes(weight)) this.error("Icons are regular, bold or filled; no other weight is built in.");
          paths[weight] = await readPaths(icon!, weight);
        }
        const values = DIRECTED.test(icon!) ? [paths, { "data-directed": "" }] : [paths];
        const call = `createIcon(${values.map((value) => JSON.stringify(value))})`;
        inlined = inlined.replace(statement, `const ${name} = /* @__PURE__ */ ${call};`);
      }
      return { code: inlined, map: null };
    },
  },
});
