import { generateMessageId } from "@lingui/message-utils/generateMessageId";
import { type ESTree, type Plugin, parseAst, Visitor } from "vite";
import { applyEdits, type Edit } from "./edits.ts";

function findText({ properties }: ESTree.ObjectExpression, name: string) {
  for (const property of properties) {
    if (property.type !== "Property" || property.key.type !== "Identifier" || property.key.name !== name) continue;
    const { value } = property;
    if (value.type === "Literal" && typeof value.value === "string")
      return { property, literal: value, text: value.value };
  }
}

/**
 * Lingui's macros put a hash beside each English text, and hashes don't compress. This makes the text its own id, from
 * which `getTranslationKey` computes a key when another language needs one. A text with a context keeps its hash.
 */
export const textsAsIds = (): Plugin => ({
  name: "texts-as-ids",
  transform: {
    filter: { id: /\/src\/.*\.tsx?$/, code: /\bmessage:/ },
    handler(code, file) {
      const edits: Edit[] = [];
      new Visitor({
        ObjectExpression(node) {
          const [id, message] = [findText(node, "id"), findText(node, "message")];
          if (!id || !message || id.text !== generateMessageId(message.text)) return;
          const next = node.properties[node.properties.indexOf(id.property) + 1];
          edits.push([id.property.start, next?.start ?? id.property.end, ""]);
          edits.push([message.property.start, message.literal.start, "id: "]);
        },
      }).visit(parseAst(code, { lang: file.endsWith("x") ? "tsx" : "ts" }));
      return applyEdits(code, edits);
    },
  },
});
