import { expect, onTestFinished, test, vi } from "vitest";
import { MessageFlags, MessageType } from "@/core/api/constants";
import { timestampToSnowflake } from "@/core/api/snowflake";
import { aUser } from "@/stores/fixtures";
import { MessageRecord } from "@/stores/messages/MessageRecord";
import { buildMessageStream, type StreamItem } from "./buildMessageStream";

const NOON = new Date(2025, 4, 5, 12).getTime();
const MINUTE = 60_000;

/** Creates a message from a short text: "ada 3 silent reply" is a silent reply by Ada, three minutes after noon. */
function message(line: string): MessageRecord {
  const [author = "", minutes = "0", ...marks] = line.split(" ");
  const time = NOON + Number(minutes) * MINUTE;
  const types = { reply: MessageType.REPLY, joined: MessageType.USER_JOIN, notice: MessageType.CLIENT_SYSTEM };
  const type = Object.entries(types).find(([mark]) => marks.includes(mark))?.[1] ?? MessageType.DEFAULT;
  const webhook = marks.includes("webhook") && { author: aUser("9", { username: author }), webhook_id: "9" };
  return new MessageRecord({
    id: timestampToSnowflake(time),
    channel_id: "1",
    author: aUser(author),
    type,
    content: author,
    timestamp: new Date(time).toISOString(),
    flags: marks.includes("silent") ? MessageFlags.SILENT : 0,
    mention_everyone: marks.includes("everyone"),
    ...webhook,
  });
}

/**
 * Writes items as a text: "ada" has a header, "+ada" has none. "--" and "-" are gaps, "|" is a new day, "!" the divider
 * above unread messages, and "[…]" a run of blocked messages.
 */
function show(items: readonly StreamItem[]): string {
  const gaps = { none: "", half: "- ", full: "-- " };
  return items
    .map((item) => {
      if (item.kind === "divider") return `${item.text && "|"}${item.isUnread ? "!" : ""}`;
      if (item.kind === "blocked") return `${gaps[item.gap]}[${show(item.messages)}]`;
      return `${gaps[item.gap]}${item.isGrouped ? "+" : ""}${item.message.content}`;
    })
    .join(" ");
}

test.each([
  [["ada 0", "ada 5", "ada 8", "ben 8"], "| ada +ada -- ada -- ben"],
  [["ada 0", "ada 7", "ada 7.1"], "| ada +ada -- ada"],
  [["ada 0", "ada 1 reply", "ada 2"], "| ada -- ada +ada"],
  [["ada 719", "ada 720"], "| ada | ada"],
  [["ada 0 joined", "ben 1 joined", "cyd 2"], "| ada +ben -- cyd"],
  [["ada 0", "ada 1 silent", "ada 2", "ada 3 everyone"], "| ada -- ada +ada -- ada"],
  [["ada 0", "eve 1", "eve 2", "ada 3"], "| ada -- [eve +eve] -- ada"],
  [["news 0 webhook", "news 1 webhook", "weather 2 webhook"], "| news +news -- weather"],
  [["system 0 notice", "ben 1", "ben 2"], "| system -- ben +ben"],
  [[], ""],
])("the messages %j are displayed as: %s", (lines, expected) => {
  expect(show(buildMessageStream(lines.map(message), null, (each) => each.authorId === "eve"))).toBe(expected);
});

test("a new day begins at midnight, also in the time zone to which the device has moved", () => {
  onTestFinished(() => void vi.unstubAllEnvs());
  const messages = [14, 16].map((hour) => message(`ada ${(Date.UTC(2025, 4, 5, hour) - NOON) / MINUTE}`));
  const showIn = (zone: string) => {
    vi.stubEnv("TZ", zone);
    return show(buildMessageStream(messages, null));
  };
  expect([showIn("Europe/London"), showIn("Asia/Tokyo")]).toEqual(["| ada -- ada", "| ada | ada"]);
});

test.each([
  ["above the first unread message", ["ada 0", "ada 1", "ada 2"], 1, "| ada ! ada +ada"],
  ["at the date above the first unread message", ["ada 0", "ada 1"], 0, "|! ada +ada"],
  ["above the next newer message if the first unread one isn't loaded", ["ada 0", "ada 2"], 1, "| ada ! ada"],
  [
    "above the next message if a blocked user wrote the first unread one",
    ["ada 0", "eve 1", "ada 2"],
    1,
    "| ada -- [eve] ! ada",
  ],
  ["nowhere if the first unread message is older than the loaded ones", ["ada 2", "ada 3"], 1, "| ada +ada"],
  ["nowhere if all messages are read", ["ada 0"], 5, "| ada"],
])("the divider above new messages appears %s", (_, lines, minute, expected) => {
  const unread = timestampToSnowflake(NOON + minute * MINUTE);
  expect(show(buildMessageStream(lines.map(message), unread, (each) => each.authorId === "eve"))).toBe(expected);
});
