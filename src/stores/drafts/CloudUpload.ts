import { action, observable, reaction } from "mobx";
import { getPage } from "@/core/shell/environment";
import type { Id } from "@/core/wire/common";
import { type FilePreview, NO_PREVIEW, releasePreview } from "./filePreview";

export const SPOILER = 8;
const SPOILER_PREFIX = "SPOILER_";
const NONE: readonly CloudAttachment[] = [];

/** A file attached in the composer or being uploaded. */
export interface CloudAttachment extends FilePreview {
  readonly id: number;
  readonly channelId: Id;
  readonly file: File;
  /** The name it is sent under. */
  readonly filename: string;
  readonly description?: string;
  /** 8: shown as a spoiler. */
  readonly flags: number;
}

/** What other windows need to show and send it. */
export type SharedAttachment = Pick<
  CloudAttachment,
  "id" | "channelId" | "file" | "filename" | "description" | "flags"
>;

/** The files of a message that is being sent. */
export interface MessageUpload {
  readonly nonce: string;
  readonly channelId: Id;
  readonly attachments: readonly CloudAttachment[];
  /** Upload progress in percent; unset before it starts. */
  readonly sendingProgress?: number;
}

/** The files in each channel's composer and those being uploaded. Owns their preview URLs. */
export const CloudUpload = new (class CloudUpload {
  readonly composers = observable.map<Id, readonly CloudAttachment[]>([], { deep: false });
  private readonly uploads = observable.map<string, MessageUpload>([], { deep: false });
  private readonly requests = new Map<string, AbortController>();
  /** Other windows count from elsewhere, so that an id means one file in all of them. */
  private lastId = Math.floor(Math.random() * 2 ** 48);
  /** Hears what the user changes in a composer of this window. */
  onChange: (channelId: Id, attachments: readonly CloudAttachment[]) => void = () => {};

  constructor() {
    // Files can't be kept beyond the page: the browser asks before it is left.
    const ask = (event: Event) => event.preventDefault();
    reaction(
      () => this.isSending,
      (isSending) =>
        isSending
          ? getPage()?.addEventListener("beforeunload", ask)
          : getPage()?.removeEventListener("beforeunload", ask),
    );
  }

  // ---- in the composer

  getTextareaAttachments(channelId: Id): readonly CloudAttachment[] {
    return this.composers.get(channelId) ?? NONE;
  }

  /** They can be sent at once; their previews follow. */
  async addFiles(channelId: Id, files: readonly File[]): Promise<void> {
    const added = this.createAttachments(channelId, files);
    this.changeComposer(channelId, (before) => [...before, ...added]);
    await this.addPreviews(added);
  }

  /** Takes over the composer of another window. */
  async receive(channelId: Id, shared: readonly SharedAttachment[]): Promise<void> {
    const before = this.getTextareaAttachments(channelId);
    const find = ({ id }: SharedAttachment) => before.find((attachment) => attachment.id === id);
    before.filter(({ id }) => !shared.some((attachment) => attachment.id === id)).forEach(releasePreview);
    this.setComposer(
      channelId,
      shared.map((attachment) => ({ ...NO_PREVIEW, ...find(attachment), ...attachment })),
    );
    await this.addPreviews(shared.filter((attachment) => !find(attachment)));
  }

  private async addPreviews(added: readonly SharedAttachment[]): Promise<void> {
    if (!added.length) return;
    const { createPreview } = await import("./createPreview");
    await Promise.all(
      added.map(async ({ id, channelId, file }) => {
        const preview = await createPreview(file);
        const attachments = this.getTextareaAttachments(channelId);
        const index = attachments.findIndex((attachment) => attachment.id === id);
        if (index < 0) releasePreview(preview);
        else this.setComposer(channelId, attachments.with(index, { ...attachments[index]!, ...preview }));
      }),
    );
  }

  /** For files that are sent directly, bypassing the composer. They have no previews. */
  createAttachments(channelId: Id, files: readonly File[]): CloudAttachment[] {
    return files.map((file) => ({
      id: ++this.lastId,
      channelId,
      file,
      filename: file.name,
      flags: file.name.startsWith(SPOILER_PREFIX) ? SPOILER : 0,
      ...NO_PREVIEW,
    }));
  }

  updateAttachment(
    channelId: Id,
    attachmentId: number,
    changes: Partial<Omit<CloudAttachment, "id" | "channelId" | "file">>,
  ): void {
    this.changeComposer(channelId, (attachments) =>
      attachments.map((attachment) => (attachment.id === attachmentId ? { ...attachment, ...changes } : attachment)),
    );
  }

  reorderAttachments(channelId: Id, attachments: readonly CloudAttachment[]): void {
    this.changeComposer(channelId, () => attachments);
  }

  /** Takes one file or all of them out of the composer. What is returned puts them back in their places. */
  removeFromTextarea(channelId: Id, attachmentId?: number): () => void {
    const before = this.getTextareaAttachments(channelId);
    const removed = before.filter(({ id }) => id === (attachmentId ?? id));
    removed.forEach(releasePreview);
    this.changeComposer(channelId, () => before.filter((attachment) => !removed.includes(attachment)));
    return () => {
      this.changeComposer(channelId, (present) =>
        removed.reduce(
          (all, attachment) => all.toSpliced(before.indexOf(attachment), 0, { ...attachment, ...NO_PREVIEW }),
          present,
        ),
      );
      void this.addPreviews(removed);
    };
  }

  private changeComposer(
    channelId: Id,
    change: (before: readonly CloudAttachment[]) => readonly CloudAttachment[],
  ): void {
    const attachments = change(this.getTextareaAttachments(channelId));
    this.setComposer(channelId, attachments);
    this.onChange(channelId, attachments);
  }

  @action private setComposer(channelId: Id, attachments: readonly CloudAttachment[]): void {
    if (attachments.length) this.composers.set(channelId, attachments);
    else this.composers.delete(channelId);
  }

  // ---- with a message

  /** Whether files go up, or wait for another attempt. */
  get isSending(): boolean {
    return this.uploads.size > 0;
  }

  getMessageUpload(nonce: string | undefined): MessageUpload | undefined {
    return nonce ? this.uploads.get(nonce) : undefined;
  }

  /** Takes the composer's files, or the given ones, for the message of that nonce. */
  @action claimAttachmentsForMessage(
    channelId: Id,
    nonce: string,
    given?: readonly CloudAttachment[],
  ): readonly CloudAttachment[] {
    const attachments = given ?? this.getTextareaAttachments(channelId);
    if (attachments.length) this.uploads.set(nonce, { nonce, channelId, attachments });
    if (attachments.length && attachments === this.getTextareaAttachments(channelId))
      this.changeComposer(channelId, () => NONE);
    return attachments;
  }

  /** The signal aborts when the upload is removed. */
  startSending(nonce: string): AbortSignal {
    const request = new AbortController();
    this.requests.set(nonce, request);
    this.updateSendingProgress(nonce, 0);
    return request.signal;
  }

  @action updateSendingProgress(nonce: string, percent: number): void {
    const upload = this.uploads.get(nonce);
    if (upload) this.uploads.set(nonce, { ...upload, sendingProgress: percent });
  }

  /** A message that is sent again has another nonce. */
  @action moveMessageUpload(nonce: string, newNonce: string): void {
    const upload = this.uploads.get(nonce);
    if (!upload) return;
    this.uploads.delete(nonce);
    this.uploads.set(newNonce, { ...upload, nonce: newNonce, sendingProgress: undefined });
  }

  /** Drops the upload and aborts its request. */
  @action removeMessageUpload(nonce: string): void {
    this.uploads.get(nonce)?.attachments.forEach(releasePreview);
    this.uploads.delete(nonce);
    this.requests.get(nonce)?.abort();
    this.requests.delete(nonce);
  }

  /** Gives the files back to the composer, before those that were added since. */
  @action restoreAttachmentsToTextarea(nonce: string): void {
    const upload = this.uploads.get(nonce);
    if (!upload) return;
    this.uploads.delete(nonce);
    this.requests.delete(nonce);
    this.changeComposer(upload.channelId, (added) => [...upload.attachments, ...added]);
  }

  @action reset(): void {
    for (const nonce of [...this.uploads.keys()]) this.removeMessageUpload(nonce);
    // `shareFiles` keeps them for the account's return.
    for (const attachments of this.composers.values()) attachments.forEach(releasePreview);
    this.composers.clear();
  }
})();
