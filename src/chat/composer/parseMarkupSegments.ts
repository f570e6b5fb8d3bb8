import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { EmojiStore } from "@/stores/expressions/EmojiStore";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { UserStore } from "@/stores/users/UserStore";
import type { ComposerSegment } from "./SegmentManager";

const MARKUP = /<(?:(@&?|#)|a?:[^:\s<>]+:)(\d+)>/g;

type Meaning = Pick<ComposerSegment, "type" | "displayText">;

/** What a piece of markup is called. Nothing for what this client doesn't know: that stays as it is written. */
function getMeaning(mark: string | undefined, id: Id, guildId: Id | undefined): Meaning | undefined {
  switch (mark) {
    case "@": {
      const user = UserStore.getUser(id);
      return user && { type: "user", displayText: `@${user.tag}` };
    }
    case "@&": {
      const role = GuildStore.getGuild(guildId)?.roles.get(id);
      return role && { type: "role", displayText: `@${role.name}` };
    }
    case "#": {
      const name = ChannelStore.getChannel(id)?.name;
      return name ? { type: "channel", displayText: `#${name}` } : undefined;
    }
    default: {
      const emoji = EmojiStore.getEmojiById(id);
      return emoji && { type: "emoji", displayText: `:${emoji.name}:` };
    }
  }
}

/** Turns a message as it was sent into what an editor shows, and tells which parts of that stand for markup. */
export function parseMarkupSegments(
  markup: string,
  guildId: Id | undefined,
): { text: string; segments: ComposerSegment[] } {
  const segments: ComposerSegment[] = [];
  let text = "";
  let end = 0;
  for (const match of markup.matchAll(MARKUP)) {
    const [actualText, mark, id] = match;
    const meaning = getMeaning(mark, id!, guildId);
    if (!meaning) continue;
    text += markup.slice(end, match.index);
    end = match.index + actualText.length;
    const start = text.length;
    text += meaning.displayText;
    segments.push({ ...meaning, id: id!, actualText, start, end: text.length });
  }
  return { text: text + markup.slice(end), segments };
}
