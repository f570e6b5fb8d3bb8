import { t } from "@lingui/core/macro";
import type { Id } from "@/core/wire/common";
import { enqueueEdit } from "@/stores/messages/messageActions";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { checkLength } from "./checkLength";
import { whenLastIsEditable } from "./getLastEditableMessage";
import { sedEditPattern } from "./parseSlashCommand";

/** Carries out a text that matches `sedEditPattern`. False when it failed, which the user has been told. */
export async function correctLastMessage(channelId: Id, text: string): Promise<boolean> {
  const [, source = "", replacement = "", flags] = sedEditPattern.exec(text)!;
  let pattern: string | RegExp = source;
  try {
    // A repeated group, such as "(a+)+", can keep the page busy for minutes. It is looked for as it is written.
    if (!/\)[*+{]/.test(source)) pattern = new RegExp(source, flags);
  } catch {
    ToastStore.error(t`That correction isn't a valid pattern. Nothing was changed.`);
    return false;
  }
  const message = await whenLastIsEditable(channelId);
  const content = message?.content[flags ? "replaceAll" : "replace"](pattern, replacement) ?? "";
  if (!message || content === message.content) {
    ToastStore.error(
      message
        ? t`Your last message doesn't have that. Nothing was changed.`
        : t`There is no message of yours here to correct.`,
    );
    return false;
  }
  if (!checkLength(content.length)) return false;
  return enqueueEdit(channelId, message.id, content).then(
    () => true,
    () => false,
  );
}
