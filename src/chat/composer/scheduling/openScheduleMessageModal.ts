import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { CloudUpload } from "@/stores/drafts/CloudUpload";
import { ScheduledMessageEditingStore } from "@/stores/messages/scheduled/ScheduledMessageEditingStore";
import { modal } from "@/uikit/modals/opener";
import type { Editor } from "../editor/Editor";
import { checkLength } from "../sending/checkLength";
import type { ComposerEdit } from "../useComposerEdit";
import { isSchedulingEnabled } from "./isSchedulingEnabled";
import { readSchedulable } from "./readSchedulable";

export interface ScheduleTarget {
  channel: ChannelRecord;
  editor: Editor;
  edit: ComposerEdit | undefined;
}

const open = modal(() => import("./ScheduleMessageModal"), { key: "schedule-message" });

const getEdited = ({ channel, edit }: ScheduleTarget) =>
  edit && ScheduledMessageEditingStore.getEditedMessage(channel.id);

export function canSchedule(target: ScheduleTarget): boolean {
  const { channel, editor, edit } = target;
  const files = getEdited(target)?.payload.attachments ?? CloudUpload.getTextareaAttachments(channel.id);
  return isSchedulingEnabled() && edit?.kind !== "message" && (editor.hasContent || files.length > 0);
}

export function openScheduleMessageModal(target: ScheduleTarget): void {
  const { channel, editor } = target;
  const editedMessage = getEdited(target);
  if (!checkLength(editor.length) || (!editedMessage && !readSchedulable(editor.markup))) return;
  void open({ channel, editor, editedMessage });
}
