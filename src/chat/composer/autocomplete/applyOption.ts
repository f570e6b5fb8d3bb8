import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { EmojiPickerStore } from "@/stores/expressions/EmojiPickerStore";
import { EmojiStore } from "@/stores/expressions/EmojiStore";
import { getEmojiMarkdown } from "@/stores/expressions/GuildEmoji";
import { toReactionEmoji } from "@/stores/expressions/reactionEmoji";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { MessageStore } from "@/stores/messages/MessageStore";
import { addReaction } from "@/stores/messages/reactions/reactionActions";
import { ComponentDispatch } from "@/uikit/util/ComponentDispatch";
import type { Editor } from "../editor/Editor";
import { checkSlowmode } from "../sending/checkSlowmode";
import type { AutocompleteOption } from "./AutocompleteOption";
import type { AutocompleteTrigger } from "./triggers";

export const findLastMessage = (channelId: Id): MessageRecord | undefined =>
  MessageStore.getMessages(channelId).messages.findLast(({ isFromPlatform }) => isFromPlatform);

/**
 * Replaces the trigger's text with the option. If the option is sent at once, or added to `last` as a reaction, only
 * removes the text.
 */
export function applyOption(
  editor: Editor,
  { type, start, end }: AutocompleteTrigger,
  option: AutocompleteOption,
  channel: ChannelRecord | undefined,
  last: MessageRecord | undefined,
) {
  const from = editor.text.slice(0, start).trim() ? start : 0;
  const insert = (markup: string) => editor.replace(from, end, `${markup} `);
  function send(dispatch: () => void) {
    if (!channel || !checkSlowmode(channel.id)) return;
    editor.replace(from, end, "");
    dispatch();
  }

  switch (option.type) {
    case "user":
      return insert(`<@${option.user.id}>`);
    case "role":
      return insert(`<@&${option.role.id}>`);
    case "special":
      return insert(option.keyword);
    case "channel":
      return insert(`<#${option.channel.id}>`);
    case "command":
      return insert(option.command.content ?? option.command.name);
    case "sticker":
      return send(() => ComponentDispatch.dispatch("STICKER_SELECT", { sticker: option.sticker }));
    case "meme":
      return send(() => ComponentDispatch.dispatch("FAVORITE_MEME_SELECT", { meme: option.meme, autoSend: true }));
    case "gif":
      return send(() => ComponentDispatch.dispatch("GIF_SELECT", { gif: option.gif, autoSend: true }));
    case "emoji": {
      EmojiPickerStore.track(option.emoji);
      const emoji = EmojiStore.withSkinTone(option.emoji);
      if (type !== "emojiReaction") return insert(getEmojiMarkdown(emoji));
      if (last) void addReaction(last.channelId, last.id, toReactionEmoji(emoji));
      return editor.replace(from, end, "");
    }
  }
}
