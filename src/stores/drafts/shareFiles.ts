import { reaction } from "mobx";
import { currentUserId } from "@/core/window/currentUserId";
import type { Id } from "@/core/wire/common";
import { SessionManager } from "@/gateway/SessionManager";
import { type CloudAttachment, CloudUpload, type SharedAttachment } from "./CloudUpload";

/** A composer's files, or the question of a new window for all of them. */
type Note = { channelId: Id; attachments: readonly SharedAttachment[] } | "What is attached?";

const toShared = ({ id, channelId, file, filename, description, flags }: CloudAttachment): SharedAttachment => ({
  id,
  channelId,
  file,
  filename,
  description,
  flags,
});

/** The files in an account's composers, and its windows. */
interface AccountFiles {
  readonly composers: Map<Id, readonly SharedAttachment[]>;
  readonly windows: BroadcastChannel;
}

/**
 * Keeps the composers' files the same in all windows of an account: these share the draft, and whichever sends it sends
 * the files as well. The windows hand each other references to the files, no copies. A window that changes to another
 * account goes on listening for the one that it has left, and so has its files when it returns.
 */
export function shareFiles(): void {
  const accounts = new Map<Id, AccountFiles>();

  const keep = ({ composers }: AccountFiles, channelId: Id, attachments: readonly SharedAttachment[]) =>
    attachments.length ? composers.set(channelId, attachments) : composers.delete(channelId);

  function follow(account: Id): AccountFiles {
    const composers = new Map<Id, readonly SharedAttachment[]>();
    const windows = new BroadcastChannel(`files:${account}`);
    const files = { composers, windows };
    windows.addEventListener("message", ({ data }: MessageEvent<Note>) => {
      if (data === "What is attached?") {
        for (const [channelId, attachments] of composers) windows.postMessage({ channelId, attachments });
        return;
      }
      keep(files, data.channelId, data.attachments);
      if (account === currentUserId.get()) void CloudUpload.receive(data.channelId, data.attachments);
    });
    return files;
  }

  CloudUpload.onChange = (channelId, changed) => {
    const files = accounts.get(currentUserId.get() ?? "");
    if (!files) return;
    const attachments = changed.map(toShared);
    keep(files, channelId, attachments);
    files.windows.postMessage({ channelId, attachments });
  };
  reaction(
    () => currentUserId.get(),
    (account) => {
      if (!account) return;
      const known = accounts.get(account);
      for (const [channelId, attachments] of known?.composers ?? []) void CloudUpload.receive(channelId, attachments);
      if (known) return;
      const files = follow(account);
      accounts.set(account, files);
      for (const [channelId, attachments] of CloudUpload.composers) keep(files, channelId, attachments.map(toShared));
      files.windows.postMessage("What is attached?");
    },
    { fireImmediately: true },
  );
  // An account that was signed out leaves nothing behind.
  reaction(
    () => SessionManager.accounts.filter(({ isValid }) => isValid).map(({ userId }) => userId),
    (signedIn) => {
      for (const [account, { windows }] of accounts) {
        if (signedIn.includes(account) || account === currentUserId.get()) continue;
        windows.close();
        accounts.delete(account);
      }
    },
  );
}
