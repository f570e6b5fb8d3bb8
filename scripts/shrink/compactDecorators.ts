import { resolve } from "node:path";
import { type ESTree, type Plugin, parseAst, Visitor } from "vite";
import { applyEdits, type Edit } from "./edits.ts";

const RUNTIME = resolve(import.meta.dirname, "decoratorRuntime.ts");

/** A class with anything unusual (a decorated `#member`, two decorators, no name) is left to the general translation. */
function rewriteClass(code: string, { id, body }: ESTree.Class): Edit[] {
  const edits: Edit[] = [];
  /** The prototype's properties, in the order in which the language lists them. */
  const names = new Set(["constructor"]);
  const places = new Map<string, number[]>();
  for (const member of body.body) {
    if (!("key" in member)) continue;
    const name = !member.static && !member.computed && member.key.type === "Identifier" && member.key.name;
    const isMethod = member.type === "MethodDefinition" && member.value.body !== null;
    // These may add a name to the prototype that can't be counted here.
    const isPlainAccessor = member.type === "AccessorProperty" && member.decorators.length === 0;
    if (isPlainAccessor || (isMethod && (member.computed || member.key.type === "Literal"))) return [];
    if (isMethod && name) names.add(name);
    const [first, second] = member.decorators;
    if (!first) continue;
    const decorator = code.slice(first.expression.start, first.expression.end);
    if (!name || !id || second || !(isMethod || member.type === "AccessorProperty")) return [];
    if (isMethod) {
      places.set(decorator, [...(places.get(decorator) ?? []), [...names].indexOf(name)]);
      edits.push([first.start, first.end, ""]);
    } else {
      const { start, end } = member.value ?? { start: member.end, end: member.end };
      edits.push(
        [first.start, start, `#${name} = initAccessor(this, ${decorator}, "${name}", `],
        [end, member.end, ");"],
      );
    }
  }
  if (places.size === 0) return edits;
  const call = `decorateMembers(this, ${[...places].map((group) => `[${group.flat()}]`)})`;
  const needsInstance = [...places.keys()].some((decorator) => decorator !== "action");
  const head = needsInstance
    ? `static #prepare = ${call}; #prepared = ${id?.name}.#prepare(this);`
    : `static { ${call}; }`;
  return [[body.start + 1, body.start + 1, head], ...edits];
}

/**
 * No browser runs decorators yet, and their general translation spends a weak map, two functions and several variables
 * on each. MobX's need much less. Tests and the dev server get the same translation as the release.
 */
export const compactDecorators = (): Plugin => ({
  name: "compact-decorators",
  enforce: "pre",
  transform: {
    filter: { id: /\/src\/.*\.tsx?$/, code: /@(observable|computed|action)/ },
    handler(code, id) {
      const edits: Edit[] = [];
      const visit = (node: ESTree.Class) => void edits.push(...rewriteClass(code, node));
      const program = parseAst(code, { lang: id.endsWith("x") ? "tsx" : "ts" });
      new Visitor({ ClassDeclaration: visit, ClassExpression: visit }).visit(program);
      const runtime = `import { decorateMembers, initAccessor } from ${JSON.stringify(RUNTIME)};`;
      return edits.length > 0 ? applyEdits(code, [[0, 0, runtime], ...edits]) : null;
    },
  },
});
