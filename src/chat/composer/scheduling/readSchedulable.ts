import { t } from "@lingui/core/macro";
import { prepareMessageContent, type SendRequest } from "@/stores/messages/sending/sendRequest";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { parseSlashCommand, sedEditPattern } from "../sending/parseSlashCommand";

/**
 * Returns what the draft will post. For a command, returns undefined and tells the user that it can't be scheduled: as
 * a message, "/msg" would be read by the whole channel.
 */
export function readSchedulable(markup: string): Pick<SendRequest, "content" | "flags" | "tts"> | undefined {
  const text = markup.trim();
  const command = parseSlashCommand(text);
  if (command.type === "send" && !sedEditPattern.test(text))
    return { ...prepareMessageContent(command.content), tts: command.tts };
  ToastStore.error(t`Commands can't be scheduled.`);
}
