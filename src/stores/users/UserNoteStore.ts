import { action, observable } from "mobx";
import type { Id } from "@/core/wire/common";
import type { GatewayEvents, Ready } from "@/core/wire/events";

export const MAX_NOTE_LENGTH = 256;

/** The user's private notes about other users. */
export const UserNoteStore = new (class UserNoteStore {
  private readonly notes = observable.map<Id, string>();
  private readonly unsavedNotes = observable.map<Id, string>();
  private readonly refused = observable.set<Id>();

  getUserNote(userId: Id): string {
    return this.notes.get(userId) ?? "";
  }

  /** What an editor starts with: text that the server has not accepted yet, else the note. */
  getEditableNote(userId: Id): string {
    return this.unsavedNotes.get(userId) ?? this.getUserNote(userId);
  }

  /** Whether the last attempt to save the editable note has failed. */
  hasRefusedNote(userId: Id): boolean {
    return this.refused.has(userId);
  }

  @action handleNoteRefused(id: Id, note: string): void {
    if (this.unsavedNotes.get(id) === note) this.refused.add(id);
  }

  @action setUnsavedNote(userId: Id, note: string): void {
    this.refused.delete(userId);
    this.unsavedNotes.set(userId, note);
  }

  @action handleNoteSaved(id: Id, note: string): void {
    if (this.unsavedNotes.get(id) !== note) return;
    this.unsavedNotes.delete(id);
    this.handleNoteUpdate({ id, note });
  }

  @action handleConnectionOpen({ notes }: Pick<Ready, "notes">): void {
    this.notes.replace(notes);
  }

  @action handleNoteUpdate({ id, note }: GatewayEvents["USER_NOTE_UPDATE"]): void {
    if (note) this.notes.set(id, note);
    else this.notes.delete(id);
  }

  @action reset(): void {
    this.notes.clear();
    this.unsavedNotes.clear();
    this.refused.clear();
  }
})();
