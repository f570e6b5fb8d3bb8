import { reaction, untracked } from "mobx";
import { useEffect, useMemo } from "react";
import { Logger } from "@/core/util/Logger";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { DraftStore } from "@/stores/drafts/DraftStore";
import { TypingSender } from "@/stores/drafts/TypingSender";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { Editor } from "./editor/Editor";
import { getPostedText, sedEditPattern } from "./sending/parseSlashCommand";

/** Returns the editor of a channel's next message. Keeps it in sync with the stored draft, and sends typing events. */
export function useDraftEditor({ id, guildId }: ChannelRecord, disabled: boolean): Editor {
  // Untracked: otherwise every key press would render the whole composer again.
  const editor = useMemo(
    () =>
      new Editor(
        untracked(() => DraftStore.getDraft(id)),
        guildId,
        getPostedText,
      ),
    [id, guildId],
  );

  useEffect(() => {
    /** The text that was last loaded from the draft, until the user changes it. No typing event is sent for it. */
    let restored: string | null = editor.markup;
    const disposers = [
      reaction(
        () => editor.markup,
        (markup) => (markup ? DraftStore.createDraft(id, markup) : DraftStore.deleteDraft(id)),
      ),
      reaction(
        () => DraftStore.getDraft(id),
        (draft) => {
          if (draft === editor.markup) return;
          restored = draft;
          editor.load(draft);
        },
      ),
      reaction(
        () => [editor.markup, editor.isSuggesting] as const,
        ([markup, isSuggesting]) => {
          if (markup !== restored) restored = null;
          const text = markup.trim();
          const isMessage = text !== "" && !text.startsWith("/") && !sedEditPattern.test(text);
          if (isMessage && restored === null && !isSuggesting && !disabled) TypingSender.typing(id);
          else TypingSender.clear(id);
        },
      ),
    ];
    return () => {
      for (const dispose of disposers) dispose();
      TypingSender.clear(id);
    };
  }, [editor, id, disabled]);

  // After a reload, the client may not know the mentioned users, and would show the mentions as markup.
  useEffect(() => {
    const { markup, text } = editor;
    const unknownIds = [...text.matchAll(/<@(\d+)>/g)].map(([, userId]) => userId!);
    if (!guildId || unknownIds.length === 0) return;
    GuildMemberStore.ensureMembersLoaded(guildId, unknownIds).then(
      () => editor.markup === markup && editor.load(markup),
      (error: unknown) => new Logger("Draft").warn("Failed to load the mentioned members:", error),
    );
  }, [editor, guildId]);

  return editor;
}
