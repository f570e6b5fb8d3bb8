import { t } from "@lingui/core/macro";
import { prepareMessageContent, type SendRequest } from "@/stores/messages/sending/sendRequest";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { parseSlashCommand, sedEditPattern } from "../sending/parseSlashCommand";

/** What a draft will post. A command can't wait, which the user is told: as a text, "/msg" would go to everybody. */
export function readSchedulable(markup: string): Pick<SendRequest, "content" | "flags" | "tts"> | undefined {
  const text = markup.trim();
  const command = parseSlashCommand(text);
  if (command.type === "send" && !sedEditPattern.test(text))
    return { ...prepareMessageContent(command.content), tts: command.tts };
  ToastStore.error(t`Commands can't be scheduled.`);
}
