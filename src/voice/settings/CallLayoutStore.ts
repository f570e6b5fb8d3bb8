import { action, observable } from "mobx";

export type LayoutMode = "grid" | "focus";

/** How the call view arranges its tiles, for the length of a call. */
export const CallLayoutStore = new (class CallLayoutStore {
  @observable accessor layoutMode: LayoutMode = "grid";
  @observable accessor pinnedParticipantIdentity: string | null = null;
  /** The user has chosen the layout, so the view no longer changes it by itself. */
  @observable accessor userOverride = false;

  @action setLayoutMode(mode: LayoutMode): void {
    this.layoutMode = mode;
  }

  @action setPinnedParticipant(identity: string | null): void {
    this.pinnedParticipantIdentity = identity;
    this.layoutMode = identity ? "focus" : "grid";
  }

  /** Focuses the participant whom the user has chosen, or returns to the grid if they already have the focus. */
  @action toggleFocus(identity: string): void {
    this.setPinnedParticipant(this.pinnedParticipantIdentity === identity ? null : identity);
    this.markUserOverride();
  }

  @action markUserOverride(): void {
    this.userOverride = true;
  }

  @action reset(): void {
    this.setPinnedParticipant(null);
    this.userOverride = false;
  }
})();
