import { MarkdownContext, parseOnce } from "@/chat/markdown/parser/parseMarkdown";
import { timestampToSnowflake } from "@/core/api/snowflake";
import type { Id } from "@/core/wire/common";
import type { Message } from "@/core/wire/messages";
import type { User } from "@/core/wire/users";
import { aUser } from "@/stores/fixtures";
import { MessageStore } from "@/stores/messages/MessageStore";
import { type Measure, measureMemory } from "./Measure.ts";

const CHANNELS = 50;
const PAGES = 4;
const PAGE = 50;
const START = Date.UTC(2026, 0, 1);

const TEXTS = [
  "ok",
  "I think **we should** go with the second one, it's `faster`",
  "see you at 8?",
  "The forecast says _1.8 m at 13 s_, wind turning offshore by seven. If it holds we have two hours before the tide is too high.",
  "<@123456789012345678> did you see https://example.com/a/b?x=1 today",
  "yes, tomorrow morning works for me. I can bring the board and the wax if you like",
  "👍",
  "> quoted\nanswer to that",
];

const authors: User[] = Array.from({ length: 40 }, (_, index) => aUser(String(1586000000000000000n + BigInt(index))));

function write(channel_id: Id, guild_id: Id, index: number): Message {
  const timestamp = START + index * 60_000;
  const emoji = { id: null, name: "👍", animated: false };
  return {
    id: timestampToSnowflake(timestamp),
    channel_id,
    guild_id,
    author: authors[(index * 7) % authors.length]!,
    type: 0,
    flags: 0,
    pinned: false,
    tts: false,
    content: TEXTS[index % TEXTS.length]!,
    timestamp: new Date(timestamp).toISOString(),
    edited_timestamp: null,
    mention_everyone: false,
    mentions: [],
    mention_roles: [],
    attachments: [],
    embeds: [],
    stickers: [],
    reactions: index % 10 ? [] : [{ emoji, count: 3 }],
  };
}

const channelIds = Array.from({ length: CHANNELS }, (_, index) => String(1586000000000001000n + BigInt(index)));

/** Returns a page of a channel's history as the platform sends it, with the newest message first. */
const receivePage = (channelId: Id, page: number): Message[] =>
  JSON.parse(
    JSON.stringify(
      Array.from({ length: PAGE }, (_, index) => write(channelId, "1586000000000000999", 10_000 - page * PAGE - index)),
    ),
  );

export const measures: Measure[] = [
  {
    name: "memory of 50 channels with 200 messages each, their text parsed",
    baseline: "the same JSON as plain objects",
    goal: 1.5,
    async run() {
      const pages = Array.from({ length: PAGES }, (_, page) => page);
      const baseline = measureMemory(() => channelIds.map((id) => pages.map((page) => receivePage(id, page))));
      const measured = measureMemory(() => {
        for (const id of channelIds) {
          MessageStore.open(id);
          for (const page of pages) {
            const load = MessageStore.startLoad(id, page ? { side: "before" } : {});
            MessageStore.finishLoad(load, {
              messages: receivePage(id, page),
              hasMoreBefore: true,
              hasMoreAfter: false,
            });
          }
          for (const message of MessageStore.getMessages(id).allLoaded) {
            parseOnce(message, message.content, MarkdownContext.STANDARD_WITH_JUMBO);
          }
        }
        return MessageStore;
      });
      return { measured, baseline };
    },
  },
];
