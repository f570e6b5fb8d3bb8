import { type KeyboardEvent, useEffect, useEffectEvent } from "react";
import type { Id } from "@/core/wire/common";
import { CloudUpload } from "@/stores/drafts/CloudUpload";
import { ReplyStateStore } from "@/stores/drafts/ReplyStateStore";
import { PendingStickerStore } from "@/stores/expressions/PendingStickerStore";
import { MessageEditingStore } from "@/stores/messages/editing/MessageEditingStore";
import { KeyboardModeStore } from "@/uikit/focus/KeyboardModeStore";
import { ComponentDispatch } from "@/uikit/util/ComponentDispatch";
import type { Editor } from "./editor/Editor";
import { getLastEditableMessage } from "./sending/getLastEditableMessage";
import { hasPendingMedia } from "./sending/submitDraft";
import type { ComposerEdit } from "./useComposerEdit";

interface Composer {
  channelId: Id;
  editor: Editor;
  edit: ComposerEdit | undefined;
}

/** What the keys do in the composer's field, beside those of every editor. Each tells whether it used the key. */
const KEYS: Readonly<Record<string, (composer: Composer, event: KeyboardEvent) => boolean>> = {
  Escape({ channelId, edit }) {
    if (edit?.kind === "message") {
      edit.stop();
    } else if (!edit && (hasPendingMedia(channelId) || ReplyStateStore.getReplyingMessage(channelId))) {
      CloudUpload.clearTextarea(channelId);
      PendingStickerStore.removePendingSticker(channelId);
      ReplyStateStore.stopReply(channelId);
    } else if (KeyboardModeStore.keyboardModeEnabled) {
      KeyboardModeStore.exitKeyboardMode();
    } else {
      return false;
    }
    return true;
  },

  ArrowUp({ channelId, editor, edit }, { shiftKey, altKey, ctrlKey, metaKey }) {
    if (editor.text || edit || shiftKey || altKey || ctrlKey || metaKey) return false;
    if (KeyboardModeStore.keyboardModeEnabled) {
      ComponentDispatch.dispatch("FOCUS_BOTTOMMOST_MESSAGE", { channelId });
      return true;
    }
    const message = getLastEditableMessage(channelId);
    if (message) MessageEditingStore.startEditing(channelId, message.id, message.content);
    return message !== undefined;
  },
};

/** Returns the field's key handler. Escape also ends a reply or a phone's edit from anywhere on the page. */
export function useComposerKeys(composer: Composer): (event: KeyboardEvent) => void {
  const handleEscape = useEffectEvent(({ key, isComposing, target }: globalThis.KeyboardEvent) => {
    const { channelId, edit } = composer;
    if (key !== "Escape" || isComposing || (target as Element).matches?.("input, textarea")) return;
    if (edit?.kind === "message") edit.stop();
    else if (!MessageEditingStore.getEditingMessageId(channelId)) ReplyStateStore.stopReply(channelId);
  });
  useEffect(() => {
    const listener = (event: globalThis.KeyboardEvent) => handleEscape(event);
    window.addEventListener("keydown", listener);
    return () => window.removeEventListener("keydown", listener);
  }, []);

  return (event) => {
    if (KEYS[event.key]?.(composer, event)) event.preventDefault();
  };
}
