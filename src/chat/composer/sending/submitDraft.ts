import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { CloudUpload } from "@/stores/drafts/CloudUpload";
import { DraftStore } from "@/stores/drafts/DraftStore";
import { PendingStickerStore } from "@/stores/expressions/PendingStickerStore";
import { loadOrTell } from "@/uikit/util/loadComponent";
import type { Editor } from "../editor/Editor";
import { checkLength } from "./checkLength";
import { checkSlowmode } from "./checkSlowmode";
import type { MassMentionConfirmation } from "./massMention";
import { parseSlashCommand, sedEditPattern } from "./parseSlashCommand";
import { sendMessage } from "./sendMessage";

/** The texts whose command or correction is running, by channel: a second Enter must not run them again. */
const running = new Set<string>();

/** Whether the composer holds something that can be sent without any text. */
export const hasPendingMedia = (channelId: Id): boolean =>
  CloudUpload.getTextareaAttachments(channelId).length > 0 || PendingStickerStore.getPendingSticker(channelId) !== null;

/**
 * Takes what was sent out of the composer. What was typed behind it meanwhile stays, and so does a text that replaced it.
 * The editor may be that of a channel left since; then a newer one follows the draft.
 */
export function clearDraft(channelId: Id, editor: Editor, markup: string): void {
  const removeSent = (text: string) => (text.startsWith(markup) ? text.slice(markup.length) : text);
  // Both are read first, because each follows the other.
  const [written, draft] = [removeSent(editor.markup), removeSent(DraftStore.getDraft(channelId))];
  if (written !== editor.markup) editor.load(written);
  if (draft) DraftStore.createDraft(channelId, draft);
  else DraftStore.deleteDraft(channelId);
}

/**
 * Does what the channel's draft says: corrects the last message, runs a command, or sends it. The text leaves the
 * composer only once that has worked, or a local copy holds it.
 */
export async function submitDraft(
  channel: ChannelRecord,
  editor: Editor,
  confirmMassMention: (confirmation: MassMentionConfirmation, onConfirm: () => void) => Promise<void>,
): Promise<void> {
  const { markup } = editor;
  const text = markup.trim();
  const key = `${channel.id}:${text}`;
  if (running.has(key) || (!text && !hasPendingMedia(channel.id))) return;
  if (!checkLength(editor.length) || !checkSlowmode(channel.id)) return;

  const clear = () => clearDraft(channel.id, editor, markup);
  async function run(action: () => Promise<boolean | undefined>) {
    running.add(key);
    if (await action().finally(() => running.delete(key))) clear();
  }

  if (sedEditPattern.test(text)) {
    return run(async () =>
      (await loadOrTell(() => import("./correctLastMessage")))?.correctLastMessage(channel.id, text),
    );
  }
  const command = parseSlashCommand(text);
  if (command.type !== "send") {
    return run(async () => (await loadOrTell(() => import("./runCommand")))?.runCommand(channel, command));
  }

  const send = () => {
    clear();
    sendMessage(channel, command.content, { tts: command.tts });
  };
  if (!/@everyone|@here|<@&/.test(command.content)) return send();
  running.add(key);
  const module = await loadOrTell(() => import("./massMention"));
  running.delete(key);
  const massMention = module?.findMassMention(channel, command.content);
  if (massMention) await confirmMassMention(massMention, send);
  else if (module) send();
}
