import { ChannelStore } from "@/stores/channels/ChannelStore";
import { EmojiPickerStore } from "@/stores/expressions/EmojiPickerStore";
import { EmojiStore } from "@/stores/expressions/EmojiStore";
import { createEmojiFilter } from "@/stores/expressions/expressionUsability";
import type { AnyEmoji } from "@/stores/expressions/GuildEmoji";
import type { MessageRecord } from "@/stores/messages/MessageRecord";

/** The user's best-liked emoji that can be used in the message's channel, in the chosen skin tone. */
export function getQuickReactions({ channelId }: MessageRecord, count: number): AnyEmoji[] {
  const channel = ChannelStore.getChannel(channelId) ?? null;
  const usable = EmojiStore.getAllEmojis(channel).filter(createEmojiFilter(channel));
  return EmojiPickerStore.getQuickReactionEmojis(usable, count).map((emoji) => EmojiStore.withSkinTone(emoji));
}
