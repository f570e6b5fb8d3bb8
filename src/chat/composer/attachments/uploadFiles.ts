import { t } from "@lingui/core/macro";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { CloudUpload } from "@/stores/drafts/CloudUpload";
import { showMessageAlert } from "@/stores/messages/showMessageAlert";
import { UserStore } from "@/stores/users/UserStore";
import { openAlert } from "@/uikit/modals/dialogs";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { openFilePicker } from "@/uikit/util/openFilePicker";
import { sendOptimisticMessage } from "../sending/sendMessage";

const MAX_ATTACHMENTS_PER_MESSAGE = 10;

/** Returns the dropped or pasted files. Shows an error for folders: browsers list them, but can't upload them. */
export function getFiles({ items }: DataTransfer): File[] {
  const given = [...items].filter(({ kind }) => kind === "file");
  const files = given.filter((item) => !item.webkitGetAsEntry()?.isDirectory);
  if (files.length < given.length) ToastStore.error(t`Folders can't be uploaded. Choose the files inside them.`);
  return files.flatMap((item) => item.getAsFile() ?? []);
}

/**
 * Adds files to the composer or, if `isDirect`, sends them at once. Skips files that are too large. If there are too
 * many files, adds none.
 */
export function handleUploadFiles(channel: ChannelRecord, chosen: readonly File[], isDirect = false): void {
  const pending = isDirect ? 0 : CloudUpload.getTextareaAttachments(channel.id).length;
  if (pending + chosen.length > MAX_ATTACHMENTS_PER_MESSAGE) {
    void openAlert({
      title: t`Whoa, this is heavy`,
      message: t`You can only upload ${MAX_ATTACHMENTS_PER_MESSAGE} files at a time. Try again with fewer files.`,
    });
    return;
  }
  const files = chosen.filter(({ size }) => size <= (UserStore.currentUser?.maxAttachmentSize ?? 0));
  if (files.length < chosen.length) showMessageAlert("fileTooLarge");
  if (files.length === 0) return;
  if (isDirect)
    sendOptimisticMessage(channel, { content: "", files: CloudUpload.createAttachments(channel.id, files) });
  else void CloudUpload.addFiles(channel.id, files);
}

/** Opens the file picker, and adds the chosen files to the composer. Resolves to whether any were chosen. */
export async function chooseFiles(channel: ChannelRecord): Promise<boolean> {
  const files = await openFilePicker({ multiple: true });
  handleUploadFiles(channel, files);
  return files.length > 0;
}
