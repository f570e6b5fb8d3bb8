import { t } from "@lingui/core/macro";
import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { CloudUpload } from "@/stores/drafts/CloudUpload";
import { DraftStore } from "@/stores/drafts/DraftStore";
import { offerText } from "@/stores/drafts/offerText";
import { ReplyStateStore } from "@/stores/drafts/ReplyStateStore";
import { PendingStickerStore } from "@/stores/expressions/PendingStickerStore";
import { UserStore } from "@/stores/users/UserStore";
import { loadOrTell } from "@/uikit/util/loading";
import type { Editor } from "../editor/Editor";
import { checkLength } from "./checkLength";
import { checkSlowmode } from "./checkSlowmode";
import type { MassMentionConfirmation } from "./massMention";
import { parseSlashCommand, sedEditPattern } from "./parseSlashCommand";
import { sendMessage } from "./sendMessage";

interface Submission {
  markup: string;
  hasLeft: Promise<boolean>;
}

/**
 * What was submitted and is still in the composer, by channel: a command that runs, say. A second Enter must not submit
 * it again, but only what was written behind it.
 */
const submissions = new Map<Id, Submission[]>();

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

type AskMassMention = (confirmation: MassMentionConfirmation, onConfirm: () => void) => Promise<void>;

/**
 * Does what the channel's draft says: corrects the last message, runs a command, or sends it. The text leaves the
 * composer only once that has worked, or a local copy holds it.
 */
export async function submitDraft(
  channel: ChannelRecord,
  editor: Editor,
  confirmMassMention: AskMassMention,
): Promise<void> {
  const earlier = submissions.get(channel.id) ?? [];
  const ahead = earlier.map(({ markup }) => markup).join("");
  const isBehind = ahead !== "" && editor.markup.startsWith(ahead);
  const markup = isBehind ? editor.markup.slice(ahead.length) : editor.markup;
  if (!markup.trim() && (isBehind || !hasPendingMedia(channel.id))) return;

  const submission: Submission = { markup, hasLeft: Promise.resolve(false) };
  submissions.set(channel.id, [...earlier, submission]);
  const finish = () => {
    const others = submissions.get(channel.id)!.filter((other) => other !== submission);
    submissions.set(channel.id, others);
  };
  const clear = () => {
    finish();
    clearDraft(channel.id, editor, markup);
  };
  const isWrittenBehind = () =>
    [editor.markup, DraftStore.getDraft(channel.id)].some(
      (text) => text.startsWith(markup) && text.slice(markup.length).trim() !== "",
    );
  const submit = () => submitText(channel, editor, markup.trim(), isWrittenBehind, clear, confirmMassMention);
  submission.hasLeft = isBehind ? earlier.at(-1)!.hasLeft.then((hasLeft) => hasLeft && submit()) : submit();
  await submission.hasLeft.finally(finish);
}

/** Returns whether the text has left the composer, and what was submitted behind it may follow. */
async function submitText(
  channel: ChannelRecord,
  editor: Editor,
  text: string,
  isWrittenBehind: () => boolean,
  clear: () => void,
  confirmMassMention: AskMassMention,
): Promise<boolean> {
  if (!checkLength(editor.length) || !checkSlowmode(channel.id)) return false;
  /** What was written behind a text that has failed would become a part of it, such as of the reason for a ban. */
  async function run(action: () => Promise<boolean | undefined>, staysOnFailure = false) {
    const userId = UserStore.currentUserId;
    const hasWorked = (await action()) === true;
    // The next account must neither see nor send it.
    const stays = staysOnFailure || !isWrittenBehind() || UserStore.currentUserId !== userId;
    if (!hasWorked && stays) return false;
    clear();
    if (!hasWorked) offerText(t`That didn't work. Please try again.`, text);
    return true;
  }

  if (sedEditPattern.test(text)) {
    return run(async () =>
      (await loadOrTell(() => import("./correctLastMessage")))?.correctLastMessage(channel.id, text),
    );
  }
  const command = parseSlashCommand(text);
  if (command.type !== "send") {
    const { type } = command;
    const reply = ReplyStateStore.getReplyingMessage(channel.id);
    const hasLeft = await run(
      async () => {
        const hasWorked = await (await loadOrTell(() => import("./runCommand")))?.runCommand(channel, command);
        if (hasWorked && type !== "msg") ReplyStateStore.stopReply(channel.id, reply);
        return hasWorked;
      },
      type === "msg" || type === "incomplete",
    );
    // It leads to a conversation, so the next words may be meant for that one, and not for everybody here.
    return hasLeft && type !== "msg";
  }

  const send = () => {
    // It may have begun while the question about a mention was open.
    if (!checkSlowmode(channel.id)) return false;
    clear();
    sendMessage(channel, command.content, { tts: command.tts });
    return true;
  };
  if (!/@everyone|@here|<@&/.test(command.content)) return send();
  const module = await loadOrTell(() => import("./massMention"));
  const massMention = module?.findMassMention(channel, command.content);
  if (massMention) await confirmMassMention(massMention, send);
  return module !== undefined && !massMention && send();
}
