import { reaction } from "mobx";
import { storageAccount } from "@/core/storage/persistStore";
import type { Id } from "@/core/wire/common";
import { type CloudAttachment, CloudUpload, type SharedAttachment } from "./CloudUpload";

/** A composer's files, or the question of a new window for all of them. */
type Note = { channelId: Id; attachments: readonly SharedAttachment[] } | "What is attached?";

/**
 * Keeps the composers' files the same in all windows of an account: these share the draft, and whichever sends it sends
 * the files as well. The windows hand each other references to the files, no copies.
 */
export function shareFiles(): void {
  let windows: BroadcastChannel | undefined;
  const post = (note: Note) => windows?.postMessage(note);
  const tell = (channelId: Id, attachments: readonly CloudAttachment[]) =>
    post({
      channelId,
      attachments: attachments.map(({ id, file, filename, description, flags }) => ({
        id,
        channelId,
        file,
        filename,
        description,
        flags,
      })),
    });

  function hear({ data }: MessageEvent<Note>): void {
    if (data !== "What is attached?") void CloudUpload.receive(data.channelId, data.attachments);
    else for (const [channelId, attachments] of CloudUpload.composers) tell(channelId, attachments);
  }

  CloudUpload.onChange = tell;
  reaction(
    () => storageAccount.get(),
    (account) => {
      windows?.close();
      windows = account ? new BroadcastChannel(`files:${account}`) : undefined;
      windows?.addEventListener("message", hear);
      post("What is attached?");
    },
    { fireImmediately: true },
  );
}
