import { t } from "@lingui/core/macro";
import { Logger } from "@/core/util/Logger";
import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { describeMention } from "./describeMention";
import { formatTimestampTag } from "./formatTimestampTag";
import type { MarkdownNode, TableRow } from "./parser/MarkdownNode";
import { MarkdownContext, parseMarkdown } from "./parser/parseMarkdown";
import { areSpoilersCovered } from "./SpoilerReveal";

const MARKS = { Strong: "**", Emphasis: "*", Underline: "__", Strikethrough: "~~" };
const FENCE = "```";

interface Place {
  guildId?: Id;
  coversSpoilers: boolean;
}

const BLOCKS = new Set(["Heading", "Subtext", "List", "CodeBlock", "Blockquote", "Table", "Alert"]);

/** Writes a list of nodes. The parser keeps no line breaks around blocks, so they are added again. */
function writeAll(nodes: readonly MarkdownNode[], place: Place): string {
  let text = "";
  nodes.forEach((node, index) => {
    const part = write(node, place);
    const isBorder = index > 0 && (BLOCKS.has(node.type) || BLOCKS.has(nodes[index - 1]!.type));
    text += isBorder && !text.endsWith("\n") && !part.startsWith("\n") ? `\n${part}` : part;
  });
  return text;
}

function write(node: MarkdownNode, place: Place): string {
  const inner = ({ children }: { children: MarkdownNode[] }) => writeAll(children, place);
  switch (node.type) {
    case "Text":
      return node.content;
    case "Heading":
      return `${"#".repeat(node.level)} ${inner(node)}`;
    case "Subtext":
    case "Sequence":
      return inner(node);
    case "List":
      return node.items
        .map((item, index) => `${node.ordered ? `${item.ordinal ?? index + 1}.` : "•"} ${inner(item)}`)
        .join("\n");
    case "CodeBlock":
      return `${FENCE}${node.language ?? ""}\n${node.content}${FENCE}`;
    case "InlineCode":
      return `\`${node.content}\``;
    case "Link":
      return node.text ? `[${write(node.text, place)}](${node.url})` : node.url;
    case "Mention": {
      const { sign, name } = describeMention(node.kind, place.guildId);
      return sign + name;
    }
    case "Timestamp":
      return formatTimestampTag(node.timestamp, node.style);
    case "Emoji":
      return node.kind.kind === "Standard" ? node.kind.raw : `:${node.kind.name}:`;
    case "Blockquote":
      return inner(node).replace(/^/gm, "> ");
    case "Table":
      return [node.header, ...node.rows].map(({ cells }: TableRow) => cells.map(inner).join(" | ")).join("\n");
    case "Alert":
      return `[${node.alertType.toUpperCase()}] ${inner(node)}`;
    case "Spoiler":
      return place.coversSpoilers ? `[${t`Spoiler`}]` : `||${inner(node)}||`;
    default:
      return MARKS[node.type] + inner(node) + MARKS[node.type];
  }
}

/** Returns a message as typed, but with names and times instead of tags like "<@42>", and without covered spoilers. */
export function toPlainText(content: string, channelId: Id): string {
  try {
    const { nodes } = parseMarkdown({ content, context: MarkdownContext.STANDARD_WITHOUT_JUMBO });
    const guildId = ChannelStore.getChannel(channelId)?.guildId;
    return writeAll(nodes, { guildId, coversSpoilers: areSpoilersCovered(channelId) })
      .replace(/[ \t]+/g, " ")
      .replace(/\n{3,}/g, "\n\n")
      .trim();
  } catch (error) {
    new Logger("Markdown").error("Error parsing content for plaintext rendering:", error);
    return content;
  }
}
