import { t } from "@lingui/core/macro";
import { when } from "mobx";
import type { Id } from "@/core/wire/common";
import { DraftStore } from "@/stores/drafts/DraftStore";
import { MessageEditingStore } from "@/stores/messages/editing/MessageEditingStore";
import { MessageStore } from "@/stores/messages/MessageStore";
import { catchTyping } from "@/uikit/focus/catchTyping";
import type { Editor } from "../editor/Editor";
import { whenLastIsEditable } from "./whenLastIsEditable";

/** Whoever still sees no editor after this long has gone on to the next message. */
const HOLD_MS = 1000;

/** Holds what is typed until then. */
function holdTyping(until: Promise<unknown>): Promise<string> {
  return new Promise((resolve) => {
    const { field, getText, release } = catchTyping(t`Edit Message`, end);
    function end() {
      if (field.isConnected) release();
      // An Enter at the end was to save it, which is better seen first.
      resolve(getText().replace(/\n+$/, ""));
    }
    void Promise.race([until, new Promise((passed) => setTimeout(passed, HOLD_MS))]).then(end);
  });
}

/**
 * Opens the editor of the user's newest message, also right after Enter, while that is still being sent. What is typed
 * meanwhile is its correction, and must not go out as a message of its own.
 */
export async function editLastMessage(channelId: Id, editor: Editor): Promise<void> {
  const found = whenLastIsEditable(channelId);
  const isSending = MessageStore.getLastWrittenMessage(channelId)?.isSending;
  const typed = isSending ? await holdTyping(found) : "";
  const isInField = () => editor.field !== null && document.activeElement === editor.field;
  const hasArrived = Boolean(await Promise.race([found, undefined]));
  if (typed && !(hasArrived && isInField())) {
    DraftStore.createDraft(channelId, DraftStore.getDraft(channelId) + typed);
    return;
  }
  let isWanted = true;
  // Also if that was sent by now: what comes next would get into the opened message.
  const stopWatching = when(
    () => editor.text !== "",
    () => {
      isWanted = false;
    },
  );
  const message = await found;
  stopWatching();
  if (!message || !isWanted || !isInField()) return;
  MessageEditingStore.startEditing(channelId, message.id, message.content);
  if (typed) MessageEditingStore.setEditingContent(channelId, message.id, message.content + typed);
}
