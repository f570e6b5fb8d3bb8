import { when } from "mobx";
import type { KeyboardEvent } from "react";
import type { Id } from "@/core/wire/common";
import { CloudUpload } from "@/stores/drafts/CloudUpload";
import { ReplyStateStore } from "@/stores/drafts/ReplyStateStore";
import { PendingStickerStore } from "@/stores/expressions/PendingStickerStore";
import { MessageEditingStore } from "@/stores/messages/editing/MessageEditingStore";
import { jumpChannelToPresent } from "@/stores/messages/history/messageHistory";
import { KeyboardModeStore } from "@/uikit/focus/KeyboardModeStore";
import { KeybindManager } from "@/uikit/keybinds/KeybindManager";
import { useEscape } from "@/uikit/layers/useEscape";
import { offerUndo } from "@/uikit/toasts/offerUndo";
import { ComponentDispatch } from "@/uikit/util/ComponentDispatch";
import type { Editor } from "./editor/Editor";
import { hasPendingMedia } from "./sending/submitDraft";
import { whenLastIsEditable } from "./sending/whenLastIsEditable";
import type { ComposerEdit } from "./useComposerEdit";

interface Composer {
  channelId: Id;
  editor: Editor;
  edit: ComposerEdit | undefined;
}

/** What the keys do in the composer's field, beside those of every editor. Each tells whether it used the key. */
const KEYS: Readonly<Record<string, (composer: Composer, event: KeyboardEvent) => boolean>> = {
  /** Arrives only when there was nothing to close. */
  Escape({ channelId }, { nativeEvent }) {
    if (KeyboardModeStore.keyboardModeEnabled) {
      KeyboardModeStore.exitKeyboardMode();
      return true;
    }
    const action = KeybindManager.findAction(nativeEvent);
    // A ringing call is declined without leaving the place in the history, and an edited message stays in view.
    const isForList = !action || action === "mark_channel_read";
    if (isForList && !MessageEditingStore.getEditingMessageId(channelId)) jumpChannelToPresent(channelId);
    return false;
  },

  ArrowUp({ channelId, editor, edit }, { shiftKey, altKey, ctrlKey, metaKey }) {
    if (editor.text || edit || shiftKey || altKey || ctrlKey || metaKey) return false;
    if (KeyboardModeStore.keyboardModeEnabled) {
      ComponentDispatch.dispatch("FOCUS_BOTTOMMOST_MESSAGE", { channelId });
      return true;
    }
    let isWanted = true;
    // Also if that was sent by now: what comes next would get into the opened message.
    const stopWatching = when(
      () => editor.text !== "",
      () => {
        isWanted = false;
      },
    );
    void whenLastIsEditable(channelId).then((message) => {
      stopWatching();
      if (message && isWanted && editor.field !== null && document.activeElement === editor.field)
        MessageEditingStore.startEditing(channelId, message.id, message.content);
    });
    return true;
  },
};

/** Returns the field's key handler. Escape ends a reply or a phone's edit from anywhere on the page. */
export function useComposerKeys(composer: Composer): (event: KeyboardEvent) => void {
  const { channelId, editor, edit } = composer;
  // Files, a sticker and the rewriting of a scheduled message end only from within the field.
  const isInField = () => editor.field !== null && document.activeElement === editor.field;
  useEscape(
    () =>
      edit
        ? edit.kind === "message" || isInField()
        : ReplyStateStore.getReplyingMessage(channelId) !== null || (isInField() && hasPendingMedia(channelId)),
    () => {
      if (edit) return edit.stop();
      ReplyStateStore.stopReply(channelId);
      if (!isInField()) return;
      if (CloudUpload.getTextareaAttachments(channelId).length) offerUndo(CloudUpload.removeFromTextarea(channelId));
      PendingStickerStore.removePendingSticker(channelId);
    },
    "composer",
  );

  return (event) => {
    if (KEYS[event.key]?.(composer, event)) event.preventDefault();
  };
}
