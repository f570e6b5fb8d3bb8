import { action, observable } from "mobx";
import type { Id } from "@/core/wire/common";
import type { GatewayEvents, Ready } from "@/core/wire/events";

/** What the user wrote down about others, for no other eyes. */
export const UserNoteStore = new (class UserNoteStore {
  private readonly notes = observable.map<Id, string>();

  getUserNote(userId: Id): string {
    return this.notes.get(userId) ?? "";
  }

  hasNote(userId: Id): boolean {
    return this.notes.has(userId);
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
  }
})();
