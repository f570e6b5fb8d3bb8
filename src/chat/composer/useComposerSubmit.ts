import { type RefObject, useEffect, useRef } from "react";
import { openDeleteMessageConfirm } from "@/open/messages";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { MessageEditingStore } from "@/stores/messages/editing/MessageEditingStore";
import { MessageStore } from "@/stores/messages/MessageStore";
import { enqueueEdit } from "@/stores/messages/messageActions";
import { loadToOpen } from "@/uikit/util/loading";
import type { Editor } from "./editor/Editor";
import { checkLength } from "./sending/checkLength";
import { submitDraft } from "./sending/submitDraft";
import type { ComposerEdit } from "./useComposerEdit";

/** Returns what Enter and the send button do. A scheduled message is saved through its dialog instead. */
export function useComposerSubmit(
  channel: ChannelRecord,
  draft: Editor,
  edit: ComposerEdit | undefined,
  frame: RefObject<HTMLElement | null>,
): () => void {
  const closeQuestion = useRef<() => void>(undefined);
  // biome-ignore lint/correctness/useExhaustiveDependencies: closes the question about a mention when the draft changes
  useEffect(() => () => closeQuestion.current?.(), [draft]);

  /** Saves an edit. Meanwhile the composer shows the draft: what the user types now is for the next message. */
  async function submitEdit(edit: ComposerEdit) {
    const { id, editor, stop } = edit;
    const message = MessageStore.getMessage(channel.id, id);
    const content = editor.markup.trim();
    if (!checkLength(editor.length)) return;
    if (!content) return message && openDeleteMessageConfirm(message, stop);
    const text = MessageEditingStore.getEditingContent(channel.id, id);
    const { markup } = draft;
    MessageEditingStore.setEditHidden(channel.id, true);
    let isSaved = false;
    try {
      if (MessageEditingStore.hasChanges(channel.id)) await enqueueEdit(channel.id, id, content);
      isSaved = true;
    } catch {
      // `enqueueEdit` has shown the error. If the user has written in the draft meanwhile, the edit stays hidden.
      if (draft.markup !== markup) return;
    }
    // The user may have opened the edit again meanwhile.
    if (!MessageEditingStore.isEditHidden(channel.id)) return;
    if (MessageEditingStore.getEditingContent(channel.id, id) !== text) return;
    if (isSaved) MessageEditingStore.stopEditing(channel.id);
    else MessageEditingStore.setEditHidden(channel.id, false);
  }

  return () => {
    if (edit) {
      if (edit.kind === "message") void submitEdit(edit);
      return;
    }
    void submitDraft(channel, draft, async (mention, onConfirm) => {
      const module = await loadToOpen(() => import("./sending/confirmMassMention"));
      // Without a field, the draft belongs to a channel that the user has left meanwhile.
      if (frame.current && draft.field)
        closeQuestion.current = module?.confirmMassMention(frame.current, mention, onConfirm);
    });
  };
}
