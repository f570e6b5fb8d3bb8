import { type RefObject, useEffect, useRef } from "react";
import { openDeleteMessageConfirm } from "@/open/composer";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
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
  const isSaving = useRef(false);
  useEffect(() => () => closeQuestion.current?.(), []);

  async function saveEdit({ id, editor, stop }: ComposerEdit) {
    const message = MessageStore.getMessage(channel.id, id);
    const content = editor.markup.trim();
    if (isSaving.current || !checkLength(editor)) return;
    if (!content) return message && openDeleteMessageConfirm(message, stop);
    isSaving.current = true;
    try {
      if (content !== message?.content) await enqueueEdit(channel.id, id, content);
      if (editor.markup.trim() === content) stop();
    } catch {
      // A dialog has said why, and the text stays.
    }
    isSaving.current = false;
  }

  return () => {
    if (edit?.kind === "message") void saveEdit(edit);
    if (edit) return;
    void submitDraft(channel, draft, async (mention, onConfirm) => {
      const module = await loadOrTell(() => import("./sending/confirmMassMention"));
      if (frame.current) closeQuestion.current = module?.confirmMassMention(frame.current, mention, onConfirm);
    });
  };
}
