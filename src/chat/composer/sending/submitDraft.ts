import { t } from "@lingui/core/macro";
import { rememberAccount } from "@/core/window/currentUserId";
import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { CloudUpload } from "@/stores/drafts/CloudUpload";
import { DraftStore } from "@/stores/drafts/DraftStore";
import { offerTextCopy } from "@/stores/drafts/offerTextCopy";
import { ReplyStateStore } from "@/stores/drafts/ReplyStateStore";
import { PendingStickerStore } from "@/stores/expressions/PendingStickerStore";
import { loadOrShowError } from "@/uikit/util/loading";
import type { Editor } from "../editor/Editor";
import { checkLength } from "./checkLength";
import { checkSlowmode } from "./checkSlowmode";
import type { MassMentionConfirmation } from "./massMention";
import { parseSlashCommand, sedEditPattern } from "./parseSlashCommand";
import { sendMessage } from "./sendMessage";

interface Submission {
  markup: string;
  isCleared: Promise<boolean>;
}

/**
 * By channel, the texts that were submitted but are still in the composer, for example a command that is running. A
 * second Enter must submit only the text after them.
 */
const submissions = new Map<Id, Submission[]>();

/** Whether the composer holds something that can be sent without any text. */
export const hasPendingMedia = (channelId: Id): boolean =>
  CloudUpload.getTextareaAttachments(channelId).length > 0 || PendingStickerStore.getPendingSticker(channelId) !== null;

/**
 * Removes the sent text from the editor and from the stored draft. If the user has left the channel meanwhile, a newer
 * editor may already show that draft. Text typed after the sent text stays, and so does a text that has replaced it.
 */
export function clearDraft(channelId: Id, editor: Editor, markup: string): void {
  const removeSent = (text: string) => (text.startsWith(markup) ? text.slice(markup.length) : text);
  // Both are read first, because a change of one also changes the other.
  const [written, draft] = [removeSent(editor.markup), removeSent(DraftStore.getDraft(channelId))];
  if (written !== editor.markup) editor.load(written);
  if (draft) DraftStore.createDraft(channelId, draft);
  else DraftStore.deleteDraft(channelId);
}

type AskMassMention = (confirmation: MassMentionConfirmation, onConfirm: () => void) => Promise<void>;

/**
 * Submits the channel's draft: corrects the last message, runs a command, or sends a message. The text stays in the
 * composer until that has succeeded, or until the message list shows it as a message being sent.
 */
export async function submitDraft(
  channel: ChannelRecord,
  editor: Editor,
  confirmMassMention: AskMassMention,
): Promise<void> {
  const earlier = submissions.get(channel.id) ?? [];
  const earlierText = earlier.map(({ markup }) => markup).join("");
  const isFollowUp = earlierText !== "" && editor.markup.startsWith(earlierText);
  const markup = isFollowUp ? editor.markup.slice(earlierText.length) : editor.markup;
  if (!markup.trim() && (isFollowUp || !hasPendingMedia(channel.id))) return;

  const submission: Submission = { markup, isCleared: Promise.resolve(false) };
  submissions.set(channel.id, [...earlier, submission]);
  const finish = () => {
    const others = submissions.get(channel.id)!.filter((other) => other !== submission);
    submissions.set(channel.id, others);
  };
  const clear = () => {
    finish();
    clearDraft(channel.id, editor, markup);
  };
  const hasNewerText = () =>
    [editor.markup, DraftStore.getDraft(channel.id)].some(
      (text) => text.startsWith(markup) && text.slice(markup.length).trim() !== "",
    );
  const submit = () => submitText(channel, editor, markup.trim(), hasNewerText, clear, confirmMassMention);
  submission.isCleared = isFollowUp ? earlier.at(-1)!.isCleared.then((isCleared) => isCleared && submit()) : submit();
  await submission.isCleared.finally(finish);
}

/** Returns whether the text has left the composer, so that the text submitted after it can follow. */
async function submitText(
  channel: ChannelRecord,
  editor: Editor,
  text: string,
  hasNewerText: () => boolean,
  clear: () => void,
  confirmMassMention: AskMassMention,
): Promise<boolean> {
  if (!checkLength(editor.length) || !checkSlowmode(channel.id)) return false;
  /**
   * Returns whether the text has left the composer. A failed command stays there, unless the user has typed more after
   * it: the new text would become part of the command, for example of the reason for a ban.
   */
  async function run(action: () => Promise<boolean | undefined>, staysOnFailure = false) {
    const isSameAccount = rememberAccount();
    const hasWorked = (await action()) === true;
    // After an account switch, a failed text always stays. Otherwise, `offerTextCopy` would show it to the new account,
    // and text that was submitted after it would be sent from that account.
    const stays = staysOnFailure || !hasNewerText() || !isSameAccount();
    if (!hasWorked && stays) return false;
    clear();
    if (!hasWorked) offerTextCopy(t`That didn't work. Please try again.`, text);
    return true;
  }

  if (sedEditPattern.test(text)) {
    return run(async () =>
      (await loadOrShowError(() => import("./correctLastMessage")))?.correctLastMessage(channel.id, text),
    );
  }
  const command = parseSlashCommand(text);
  if (command.type !== "send") {
    const { type } = command;
    const reply = ReplyStateStore.getReplyingMessage(channel.id);
    const isCleared = await run(
      async () => {
        const hasWorked = await (await loadOrShowError(() => import("./runCommand")))?.runCommand(channel, command);
        if (hasWorked && type !== "msg") ReplyStateStore.stopReply(channel.id, reply);
        return hasWorked;
      },
      type === "msg" || type === "incomplete",
    );
    // "/msg" opens a DM. Text submitted after it may be meant for that user, not for this channel.
    return isCleared && type !== "msg";
  }

  const send = () => {
    // Slowmode may have begun while the user was asked to confirm a mention.
    if (!checkSlowmode(channel.id)) return false;
    clear();
    sendMessage(channel, command.content, { tts: command.tts });
    return true;
  };
  if (!/@everyone|@here|<@&/.test(command.content)) return send();
  const module = await loadOrShowError(() => import("./massMention"));
  const massMention = module?.findMassMention(channel, command.content);
  if (massMention) await confirmMassMention(massMention, send);
  return module !== undefined && !massMention && send();
}
