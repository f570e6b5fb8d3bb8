import { expect, onTestFinished, test } from "vitest";
import { MessageType, RelationshipType } from "@/core/api/constants";
import { normalizeMessage } from "@/core/wire/normalize/messages";
import { aUser } from "@/stores/fixtures";
import { type MessageData, MessageRecord } from "@/stores/messages/MessageRecord";
import { MessageReferenceStore } from "@/stores/messages/MessageReferenceStore";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { UserStore } from "@/stores/users/UserStore";
import { describeForScreenReader } from "./summarizeAsText";
import { summarizeMessage } from "./summarizeMessage";

const ben = aUser("2", { username: "ben" });
const eve = aUser("3");
const file = { id: "7", filename: "cat.png" } as never;

test.each<[string, Partial<MessageData>]>([
  ["hi ||there||", { content: "hi ||there||", attachments: [file] }],
  ["(Sent an attachment)", { attachments: [file] }],
  ["(Sent a sticker)", { stickers: [{ id: "8", name: "wave", format_type: 1 }] }],
  ["(Forwarded a message)", { message_snapshots: [{ content: "secret", attachments: [], embeds: [] }] }],
  ["Title: text", { embeds: [{ type: "rich", title: "Title", description: "text" }] }],
  ["(Sent an attachment)", { embeds: [{ type: "image" }] }],
  ["(ben pinned a message to this channel.)", { type: MessageType.CHANNEL_PINNED_MESSAGE }],
  ["(1 Blocked Message)", { author: eve, content: "hi" }],
])("the one-line summary of a message reads: %s", (line, message) => {
  UserStore.cacheUsers([ben, eve]);
  RelationshipStore.updateRelationship({ id: eve.id, type: RelationshipType.BLOCKED, user: eve } as never);
  onTestFinished(() => RelationshipStore.reset());
  const summary = summarizeMessage(new MessageRecord({ id: "10", channel_id: "1", author: ben, ...message }));
  expect("note" in summary ? `(${summary.note})` : summary.markup).toBe(line);
});

test.each<[string, Partial<MessageData>]>([
  ["ben: at six, Attachment: cat.png", { content: "at six", attachments: [file] }],
  ["ben: Attachment: cat.png", { attachments: [file] }],
  ["ben: Sent an attachment", { embeds: [{ type: "image" }] }],
  [
    "ben: at six, In reply to ada: When?",
    { content: "at six", type: MessageType.REPLY, message_reference: { type: 0, message_id: "9", channel_id: "1" } },
  ],
])("the description of a message for screen readers reads: %s", (text, message) => {
  const ada = aUser("4", { username: "ada" });
  UserStore.cacheUsers([ben, ada]);
  const question = normalizeMessage({ id: "9", channel_id: "1", author: ada, content: "When?" });
  const reply = { id: "10", channel_id: "1", author: ben, type: MessageType.REPLY, referenced_message: question };
  MessageReferenceStore.handleMessages([normalizeMessage(reply)]);
  expect(describeForScreenReader(new MessageRecord({ id: "10", channel_id: "1", author: ben, ...message }))).toBe(text);
});
