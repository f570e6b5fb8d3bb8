import { type ESTree, type Plugin, parseAst, Visitor } from "vite";
import { virtualModule } from "./virtualModule.ts";

const RUNTIME = "virtual:decorate";
/**
 * Calls each decorator as the language would, once for each name. An action within another is a plain call: all that it
 * would begin has begun, and a gateway event passes through a dozen of them.
 */
const RUNTIME_CODE = `
import { _getGlobalState, action } from "mobx";
const starters = new Map();
const state = _getGlobalState();
const join = (method, acted) =>
  function () {
    return (state.inBatch && !state.trackingDerivation ? method : acted).apply(this, arguments);
  };
export function decorate(owner, ...pairs) {
  const proto = owner.prototype;
  const own = [];
  for (let at = 0; at < pairs.length; at += 2) {
    for (const name of pairs[at + 1].split(" ")) {
      const { value, get, set } = Object.getOwnPropertyDescriptor(proto, name) ?? {};
      const kind = value ? "method" : get ? "getter" : "accessor";
      const made = pairs[at](value ?? get ?? {}, { kind, name, addInitializer: (start) => own.push(start) });
      const method = value && pairs[at] === action ? join(value, made) : made;
      const replaced = value ? { value: method, writable: true } : get ? { get: made, set } : { get: made.get, set: made.set };
      Object.defineProperty(proto, name, { configurable: true, ...replaced });
      if (made.init) Object.defineProperty(proto, "$" + name, { value: made.init });
    }
  }
  starters.set(owner, own);
}
export const start = (owner, instance) => starters.get(owner).forEach((starter) => starter.call(instance));
`;

type Member = ESTree.AccessorProperty | ESTree.MethodDefinition;
interface Edit {
  start: number;
  end: number;
  text: string;
}

/** Replaces the decorators of one class. Lines stay where they are, for stack traces. */
function rewriteClass({ id, body }: ESTree.Class, code: string): Edit[] {
  const members = body.body.filter((member): member is Member => "decorators" in member && !!member.decorators.length);
  if (members.length === 0) return [];
  const names = new Map<string, string[]>();
  let needsStart = false;
  const edits = members.map((member, index): Edit => {
    const [decorator, ...others] = member.decorators;
    if (!id || !decorator || others.length || member.static || member.key.type !== "Identifier") {
      throw new Error(`Only named members of named classes can be decorated: ${code.slice(member.start, member.end)}`);
    }
    const { name } = member.key;
    const called = code.slice(decorator.expression.start, decorator.expression.end);
    names.set(called, [...(names.get(called) ?? []), name]);
    if (member.type === "MethodDefinition") {
      // A plain action alone needs nothing of the instance.
      if (called !== "action") needsStart = true;
      return { start: decorator.start, end: decorator.end, text: "" };
    }
    const value = member.value ? code.slice(member.value.start, member.value.end) : "undefined";
    const lines = code.slice(member.start, member.end).split("\n").length - value.split("\n").length;
    const text = `#_${index} = void this.$${name}(${value});${"\n".repeat(lines)}`;
    return { start: member.start, end: member.end, text };
  });
  const pairs = [...names].map(([called, ones]) => `${called}, "${ones.join(" ")}"`);
  const insert = (at: number, text: string) => ({ start: at, end: at, text });
  return [
    insert(body.start + 1, needsStart ? `#_ = $start(${id!.name}, this);` : ""),
    ...edits,
    insert(body.end - 1, `static { $decorate(${id!.name}, ${pairs.join(", ")}); }`),
  ];
}

/**
 * Writes decorated members in a shorter form than the bundler would, which gives each of the several hundred actions a
 * call and two variables of its own, all of them part of the start.
 */
export const decorators = (): Plugin => ({
  name: "decorators",
  enforce: "pre",
  ...virtualModule(RUNTIME, RUNTIME_CODE),
  transform: {
    filter: { id: /\/src\/.*\.tsx?$/, code: /^\s*@(action|computed|observable)/m },
    handler(code, id) {
      const edits: Edit[] = [];
      const read = (node: ESTree.Class) => void edits.push(...rewriteClass(node, code));
      new Visitor({ ClassDeclaration: read, ClassExpression: read }).visit(
        parseAst(code, { lang: id.endsWith("x") ? "tsx" : "ts" }),
      );
      let rewritten = `import { decorate as $decorate, start as $start } from "${RUNTIME}";`;
      let position = 0;
      for (const { start, end, text } of edits.sort((a, b) => a.start - b.start)) {
        rewritten += code.slice(position, start) + text;
        position = end;
      }
      return { code: rewritten + code.slice(position), map: null };
    },
  },
});
