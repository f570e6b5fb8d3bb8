import { reaction } from "mobx";
import { type RefObject, useEffect } from "react";
import type { Id } from "@/core/wire/common";
import { loadExpressionPicker } from "@/open/expressions";
import { ExpressionPickerStore } from "@/stores/expressions/ExpressionPickerStore";
import { ComponentDispatch } from "@/uikit/util/ComponentDispatch";
import type { Editor } from "../editor/Editor";
import { sendSticker } from "./sendExpressions";

const isOnTabButton = (pressed: Node) => pressed instanceof Element && pressed.closest("[data-expression-picker-tab]");

/** Shows the picker at `anchor` while the store has it open for this channel. During an edit, it offers only emoji. */
export function useExpressionPickerPopout(
  channelId: Id,
  editor: Editor,
  anchor: RefObject<HTMLElement | null>,
  isEditing: boolean,
): void {
  useEffect(() => {
    let close: (() => void) | undefined;
    const isOpen = () => ExpressionPickerStore.getOpenTab(channelId) !== null;

    async function show() {
      const picker = await loadExpressionPicker();
      if (!isOpen() || close) return;
      if (!picker || !anchor.current) return ExpressionPickerStore.close();
      close = picker.showExpressionPicker(anchor.current, {
        channelId,
        onEmojiSelect: (emoji) => editor.insertEmoji(emoji),
        onStickerSelect: isEditing ? undefined : (sticker) => sendSticker(channelId, editor, sticker),
        position: "top-end",
        // The tab buttons stay usable: they switch the tab or close the picker themselves.
        disableBackdrop: true,
        onCloseRequest: (pressed) => !isOnTabButton(pressed),
        returnFocusRef: editor.fieldRef,
        onClose: () => ExpressionPickerStore.close(),
      });
    }

    const stopFollowing = reaction(isOpen, (opens) => {
      close?.();
      close = undefined;
      if (opens) void show();
    });
    const stopListening = ComponentDispatch.subscribe("EXPRESSION_PICKER_TOGGLE", ({ tab }) =>
      ExpressionPickerStore.toggle(channelId, isEditing ? "emojis" : tab),
    );
    return () => {
      stopFollowing();
      stopListening();
      close?.();
      if (isOpen()) ExpressionPickerStore.close();
    };
  }, [channelId, editor, anchor, isEditing]);
}
