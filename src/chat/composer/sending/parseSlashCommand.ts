import type { Id } from "@/core/wire/common";

const USER_MENTION_PATTERN = /<@!?(\d+)>/;

/** "s/what/by what/" corrects the last own message, with "g" behind it everywhere. */
export const sedEditPattern = /^s\/([^/]+)\/([^/]+)(?:\/(g)?)?$/;

/** Commands that do something other than post their text. */
export type ActionCommand =
  | { type: "nick"; nickname: string }
  | { type: "kick" | "ban"; userId: Id; reason?: string }
  | { type: "msg"; userId: Id; message: string }
  | { type: "ai"; prompt: string };

export type SlashCommand = ActionCommand | { type: "send"; content: string; tts?: boolean };

/** Reads trimmed markup. Whatever is no complete command is an ordinary message. */
export function parseSlashCommand(text: string): SlashCommand {
  const [, name, rest = ""] = /^\/(\w+) (.*)$/s.exec(text) ?? [];
  const argument = rest.trim();
  const mention = USER_MENTION_PATTERN.exec(argument);
  const userId = mention?.[1];
  const afterMention = mention ? argument.slice(mention.index + mention[0].length).trim() : "";

  if (name === "me") return { type: "send", content: `_${argument}_` };
  if (name === "spoiler") return { type: "send", content: `||${argument}||` };
  if (name === "tts") return { type: "send", content: argument, tts: true };
  if (name === "nick") return { type: name, nickname: argument };
  if (name === "ai") return { type: name, prompt: argument };
  if ((name === "kick" || name === "ban") && userId) return { type: name, userId, reason: afterMention || undefined };
  if (name === "msg" && userId && afterMention) return { type: name, userId, message: afterMention };
  return { type: "send", content: text };
}
