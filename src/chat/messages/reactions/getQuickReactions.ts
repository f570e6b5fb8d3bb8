import { ChannelStore } from "@/stores/channels/ChannelStore";
import { EmojiPickerStore } from "@/stores/expressions/EmojiPickerStore";
import { EmojiStore } from "@/stores/expressions/EmojiStore";
import { createEmojiFilter } from "@/stores/expressions/expressionUsability";
import type { AnyEmoji } from "@/stores/expressions/GuildEmoji";
import type { MessageRecord } from "@/stores/messages/MessageRecord";

/** Returns the user's favorite and most used emoji that the message's channel allows, in the chosen skin tone. */
export function getQuickReactions({ channelId }: MessageRecord, count: number): AnyEmoji[] {
  const channel = ChannelStore.getChannel(channelId) ?? null;
  const usable = EmojiStore.getAllEmojis(channel).filter(createEmojiFilter(channel));
  return EmojiPickerStore.getQuickReactionEmojis(usable, count).map((emoji) => EmojiStore.withSkinTone(emoji));
}
