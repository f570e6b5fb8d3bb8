import type { Id } from "@/core/wire/common";
import type { MarkdownContext } from "./parser/parseMarkdown";

/** Where and how a text is shown. */
export interface MarkdownOptions {
  context: MarkdownContext;
  /** The channel whose message or topic it is: names, permissions and spoilers depend on it. */
  channelId?: Id;
  messageId?: Id;
  /** Stands in a button or a link: nothing in it can be pressed. */
  isInert?: boolean;
  /** Draws custom emoji still. */
  disableAnimatedEmoji?: boolean;
}

/** What the drawing of a node may ask for. */
export interface RenderOptions extends MarkdownOptions {
  /** The text is nothing but a few emoji, which are drawn large. */
  shouldJumboEmojis: boolean;
}
