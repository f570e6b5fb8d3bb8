import { computed, reaction, untracked } from "mobx";
import { useEffect, useMemo } from "react";
import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { MessageEditingStore } from "@/stores/messages/editing/MessageEditingStore";
import { ScheduledMessageEditingStore } from "@/stores/messages/scheduled/ScheduledMessageEditingStore";
import { Editor } from "./editor/Editor";
import { isSchedulingEnabled } from "./scheduling/isSchedulingEnabled";

/** Something other than the draft that the composer is editing: a sent message on phones, or a scheduled one. */
export interface ComposerEdit {
  readonly kind: "message" | "scheduled";
  readonly id: Id;
  readonly editor: Editor;
  readonly stop: () => void;
}

/**
 * Returns the channel's edit, if any. It has a separate editor, so the draft is still there afterwards. Its text is
 * stored, and survives a channel switch.
 */
export function useComposerEdit({ id: channelId, guildId }: ChannelRecord): ComposerEdit | undefined {
  // Computed, because the stores change with every key press, but the ids don't.
  const ids = useMemo(
    () => ({
      message: computed(() => MessageEditingStore.getMessageIdInComposer(channelId)),
      scheduled: computed(() => isSchedulingEnabled() && ScheduledMessageEditingStore.getEditedMessage(channelId)?.id),
    }),
    [channelId],
  );
  const messageId = ids.message.get();
  const scheduledId = ids.scheduled.get();

  const edit = useMemo((): ComposerEdit | undefined => {
    const createEditor = (read: () => string | null) => new Editor(untracked(read) ?? "", guildId);
    if (messageId) {
      const editor = createEditor(() => MessageEditingStore.getEditingContent(channelId, messageId));
      const stop = () =>
        MessageEditingStore.isEditing(channelId, messageId) && MessageEditingStore.stopEditing(channelId);
      return { kind: "message", id: messageId, editor, stop };
    }
    if (!scheduledId) return;
    const editor = createEditor(() => ScheduledMessageEditingStore.content);
    return {
      kind: "scheduled",
      id: scheduledId,
      editor,
      stop: () => ScheduledMessageEditingStore.cancelEditing(channelId),
    };
  }, [channelId, guildId, messageId, scheduledId]);

  useEffect(() => {
    if (!edit) return;
    const { kind, id, editor } = edit;
    editor.focus();
    editor.select(editor.text.length);
    return reaction(
      () => editor.markup,
      (markup) =>
        kind === "message"
          ? MessageEditingStore.setEditingContent(channelId, id, markup)
          : ScheduledMessageEditingStore.setContent(markup),
    );
  }, [edit, channelId]);

  return edit;
}
