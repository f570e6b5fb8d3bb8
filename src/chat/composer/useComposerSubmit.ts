import { type RefObject, useEffect, useRef } from "react";
import { openDeleteMessageConfirm } from "@/open/dialogs";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { MessageEditingStore } from "@/stores/messages/editing/MessageEditingStore";
import { MessageStore } from "@/stores/messages/MessageStore";
import { enqueueEdit } from "@/stores/messages/messageActions";
import { loadOrTell } from "@/uikit/util/loadComponent";
import type { Editor } from "./editor/Editor";
import { checkLength } from "./sending/checkLength";
import { submitDraft } from "./sending/submitDraft";
import type { ComposerEdit } from "./useComposerEdit";

/** What Enter and the send button do. A scheduled message is saved through its dialog instead. */
export function useComposerSubmit(
  channel: ChannelRecord,
  draft: Editor,
  edit: ComposerEdit | undefined,
  frame: RefObject<HTMLElement | null>,
): () => void {
  const closeQuestion = useRef<() => void>(undefined);
  const saving = useRef(new Set<Editor>()).current;
  // biome-ignore lint/correctness/useExhaustiveDependencies: the question is about this draft alone
  useEffect(() => () => closeQuestion.current?.(), [draft]);

  async function saveEdit({ id, editor, stop }: ComposerEdit) {
    const message = MessageStore.getMessage(channel.id, id);
    const content = editor.markup.trim();
    if (saving.has(editor) || !checkLength(editor.length)) return;
    if (!content) return message && openDeleteMessageConfirm(message, stop);
    saving.add(editor);
    try {
      if (MessageEditingStore.hasChanges(channel.id)) await enqueueEdit(channel.id, id, content);
      if (editor.markup.trim() === content) stop();
    } catch {
      // A dialog has said why, and the text stays.
    }
    saving.delete(editor);
  }

  return () => {
    if (edit?.kind === "message") void saveEdit(edit);
    if (edit) return;
    void submitDraft(channel, draft, async (mention, onConfirm) => {
      const module = await loadOrTell(() => import("./sending/confirmMassMention"));
      // Without its field the draft belongs to a channel that was left meanwhile.
      if (frame.current && draft.field)
        closeQuestion.current = module?.confirmMassMention(frame.current, mention, onConfirm);
    });
  };
}
