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
import { waitForLastEditableMessage } from "./sending/waitForLastEditableMessage";
import type { ComposerEdit } from "./useComposerEdit";

interface Composer {
  channelId: Id;
  editor: Editor;
  edit: ComposerEdit | undefined;
}

/** Key handlers of the composer's field, added to those of `EditorField`. Each returns whether it used the key. */
const KEYS: Readonly<Record<string, (composer: Composer, event: KeyboardEvent) => boolean>> = {
  /** Called only if no overlay has handled Escape. */
  Escape({ channelId }, { nativeEvent }) {
    if (KeyboardModeStore.keyboardModeEnabled) {
      KeyboardModeStore.exitKeyboardMode();
      return true;
    }
    const action = KeybindManager.findAction(nativeEvent);
    // Escape may also be the shortcut that declines a call: then it must not scroll the messages. A message that is
    // being edited must stay in view.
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
    // If the user types meanwhile, no message is opened for editing, even if the typed text has been sent by then: the
    // next keys would go into the edit.
    const stopWatching = when(
      () => editor.text !== "",
      () => {
        isWanted = false;
      },
    );
    void waitForLastEditableMessage(channelId).then((message) => {
      stopWatching();
      if (message && isWanted && editor.field !== null && document.activeElement === editor.field)
        MessageEditingStore.startEditing(channelId, message.id, message.content);
    });
    return true;
  },
};

/** Returns the field's key handler. Escape ends a reply, or on phones an edit, from anywhere on the page. */
export function useComposerKeys(composer: Composer): (event: KeyboardEvent) => void {
  const { channelId, editor, edit } = composer;
  // Escape removes files or a sticker, or ends the edit of a scheduled message, only while the field has the focus.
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
