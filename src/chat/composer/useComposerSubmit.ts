import { type RefObject, useEffect, useRef } from "react";
import { openDeleteMessageConfirm } from "@/open/dialogs";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { DraftStore } from "@/stores/drafts/DraftStore";
import { saveEdit } from "@/stores/messages/editing/saveEdit";
import { MessageStore } from "@/stores/messages/MessageStore";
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

  async function submitEdit(edit: ComposerEdit) {
    const { id, editor, stop } = edit;
    const message = MessageStore.getMessage(channel.id, id);
    const { markup } = editor;
    const content = markup.trim();
    if (saving.has(editor) || !checkLength(editor.length)) return;
    if (!content) return message && openDeleteMessageConfirm(message, stop);
    saving.add(editor);
    try {
      const isSaved = await saveEdit(channel.id, id, content, () => void submitEdit(edit));
      if (isSaved && editor.markup.startsWith(markup)) {
        // Whoever typed on behind it has begun the next message.
        const next = editor.markup.slice(markup.length);
        DraftStore.createDraft(channel.id, [DraftStore.getDraft(channel.id), next].filter(Boolean).join("\n"));
        stop();
      }
    } catch {
      // A dialog has said why, and the text stays.
    }
    saving.delete(editor);
  }

  return () => {
    if (edit?.kind === "message") void submitEdit(edit);
    if (edit) return;
    void submitDraft(channel, draft, async (mention, onConfirm) => {
      const module = await loadOrTell(() => import("./sending/confirmMassMention"));
      // Without its field the draft belongs to a channel that was left meanwhile.
      if (frame.current && draft.field)
        closeQuestion.current = module?.confirmMassMention(frame.current, mention, onConfirm);
    });
  };
}
