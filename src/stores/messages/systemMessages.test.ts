import { expect, onTestFinished, test } from "vitest";
import { MessageType } from "@/core/api/constants";
import { aUser } from "@/stores/fixtures";
import { UserStore } from "@/stores/users/UserStore";
import { type MessageData, MessageRecord } from "./MessageRecord";
import { stringifySystemMessage } from "./systemMessages";

test.each<[string, Partial<MessageData>]>([
  ["ada pinned a message to this channel.", { type: MessageType.CHANNEL_PINNED_MESSAGE }],
  ["ada added ben to the group.", { type: MessageType.RECIPIENT_ADD, mentions: [aUser("2")] }],
  ["ada added someone to the group.", { type: MessageType.RECIPIENT_ADD, mentions: [aUser("9")] }],
  ["ada joined the group.", { type: MessageType.RECIPIENT_ADD, mentions: [aUser("1")] }],
  ["ada removed ben from the group.", { type: MessageType.RECIPIENT_REMOVE, mentions: [aUser("2")] }],
  ["ada has left the group.", { type: MessageType.RECIPIENT_REMOVE, mentions: [aUser("1")] }],
  ["ada changed the channel name to surf.", { type: MessageType.CHANNEL_NAME_CHANGE, content: "surf" }],
  ["ada is here. Now we can begin.", { type: MessageType.USER_JOIN }],
])("a system message reads: %s", (text, data) => {
  UserStore.cacheUsers([aUser("1", { username: "ada" }), aUser("2", { username: "ben" })]);
  onTestFinished(() => UserStore.reset());
  // The time is a multiple of the number of greetings, which selects the first one.
  const id = String(1_000_000_000_000n << 22n);
  const message = new MessageRecord({ id, channel_id: "3", author: aUser("1"), ...data });
  expect(stringifySystemMessage(message)).toBe(text);
});
