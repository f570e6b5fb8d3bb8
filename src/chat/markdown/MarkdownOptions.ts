import type { Id } from "@/core/wire/common";
import type { MarkdownContext } from "./parser/parseMarkdown";

/** Where and how a text is shown. */
export interface MarkdownOptions {
  context: MarkdownContext;
  /** The channel of the text. Names, permissions and spoilers depend on it. */
  channelId?: Id;
  messageId?: Id;
  /** The text is inside a button or a link, so nothing in it can be pressed. */
  isInert?: boolean;
  /** Shows custom emoji without animation. */
  disableAnimatedEmoji?: boolean;
}

/** The options for rendering a node. */
export interface RenderOptions extends MarkdownOptions {
  /** Whether the text is nothing but a few emoji, which are shown enlarged. */
  shouldJumboEmojis: boolean;
}
