import type { Id } from "@/core/wire/common";
import { prepareMessageContent } from "@/stores/messages/sending/sendRequest";

const USER_MENTION_PATTERN = /^<@!?(\d+)>/;

/** "s/old/new/" replaces the first match in the user's last message, "s/old/new/g" all matches. */
export const sedEditPattern = /^s\/([^/]+)\/([^/]+)(?:\/(g)?)?$/;

/** Commands that do something other than post their text. */
export type ActionCommand =
  | { type: "nick"; nickname: string }
  | { type: "kick" | "ban"; userId: Id; reason?: string }
  | { type: "msg"; userId: Id; message: string }
  | { type: "incomplete"; name: "kick" | "ban" | "msg"; hasPerson: boolean }
  | { type: "ai"; prompt: string };

export type SlashCommand = ActionCommand | { type: "send"; content: string; tts?: boolean };

/**
 * Parses trimmed markup. A command that lacks its mention is "incomplete" and not an ordinary message: otherwise, the
 * whole channel would read "/msg ben Cleo is leaving".
 */
export function parseSlashCommand(text: string): SlashCommand {
  const [, word, rest = ""] = /^\/(\w+) (.*)$/s.exec(text) ?? [];
  const name = word?.toLowerCase();
  const argument = rest.trim();
  const mention = USER_MENTION_PATTERN.exec(argument);
  const userId = mention?.[1];
  const afterMention = argument.slice(mention?.[0].length).trim();

  if (name === "me") return { type: "send", content: `_${argument}_` };
  if (name === "spoiler") return { type: "send", content: `||${argument}||` };
  if (name === "tts") return { type: "send", content: argument, tts: true };
  if (name === "nick") return { type: name, nickname: argument };
  if (name === "ai") return { type: name, prompt: argument };
  if (name === "kick" || name === "ban" || name === "msg") {
    if (!userId || (name === "msg" && !afterMention)) return { type: "incomplete", name, hasPerson: Boolean(userId) };
    if (name === "msg") return { type: name, userId, message: afterMention };
    return { type: name, userId, reason: afterMention || undefined };
  }
  return { type: "send", content: text };
}

/** Returns the part of a draft that others will read, for example without "/tts " or "@silent ". */
export function getPostedText(text: string): string {
  const command = parseSlashCommand(text);
  if (command.type === "msg") return command.message;
  return command.type === "send" ? prepareMessageContent(command.content).content : text;
}
