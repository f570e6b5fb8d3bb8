import { action, observable, reaction } from "mobx";
import { getPage } from "@/core/shell/environment";
import type { Id } from "@/core/wire/common";
import { createPreview, type FilePreview, releasePreview } from "./filePreview";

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
  private readonly composers = observable.map<Id, readonly CloudAttachment[]>([], { deep: false });
  private readonly uploads = observable.map<string, MessageUpload>([], { deep: false });
  private readonly requests = new Map<string, AbortController>();
  private lastId = 0;

  constructor() {
    // Files can't be kept beyond the page: the browser asks before it is left.
    const ask = (event: Event) => event.preventDefault();
    reaction(
      () => this.uploads.size > 0,
      (isUploading) =>
        isUploading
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
    this.setComposer(channelId, (before) => [...before, ...added]);
    await Promise.all(
      added.map(async ({ id, file }) => {
        const preview = await createPreview(file);
        const isWaiting = this.getTextareaAttachments(channelId).some((attachment) => attachment.id === id);
        if (isWaiting) this.updateAttachment(channelId, id, preview);
        else releasePreview(preview);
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
      previewURL: null,
      thumbnailURL: null,
      width: 0,
      height: 0,
    }));
  }

  updateAttachment(
    channelId: Id,
    attachmentId: number,
    changes: Partial<Omit<CloudAttachment, "id" | "channelId" | "file">>,
  ): void {
    this.setComposer(channelId, (attachments) =>
      attachments.map((attachment) => (attachment.id === attachmentId ? { ...attachment, ...changes } : attachment)),
    );
  }

  reorderAttachments(channelId: Id, attachments: readonly CloudAttachment[]): void {
    this.setComposer(channelId, () => attachments);
  }

  removeAttachment(channelId: Id, attachmentId: number): void {
    this.setComposer(channelId, (attachments) => {
      attachments.filter(({ id }) => id === attachmentId).forEach(releasePreview);
      return attachments.filter(({ id }) => id !== attachmentId);
    });
  }

  clearTextarea(channelId: Id): void {
    this.getTextareaAttachments(channelId).forEach(releasePreview);
    this.setComposer(channelId, () => NONE);
  }

  @action private setComposer(
    channelId: Id,
    change: (before: readonly CloudAttachment[]) => readonly CloudAttachment[],
  ): void {
    const attachments = change(this.getTextareaAttachments(channelId));
    if (attachments.length) this.composers.set(channelId, attachments);
    else this.composers.delete(channelId);
  }

  // ---- with a message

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
    if (attachments === this.getTextareaAttachments(channelId)) this.composers.delete(channelId);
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
    this.setComposer(upload.channelId, (added) => [...upload.attachments, ...added]);
  }

  @action reset(): void {
    for (const nonce of [...this.uploads.keys()]) this.removeMessageUpload(nonce);
    for (const channelId of [...this.composers.keys()]) this.clearTextarea(channelId);
  }
})();
