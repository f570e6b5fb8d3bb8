import { action, observable } from "mobx";

export type LayoutMode = "grid" | "focus";

/** How the call view arranges its tiles, for the length of a call. */
export const CallLayoutStore = new (class CallLayoutStore {
  @observable accessor layoutMode: LayoutMode = "grid";
  @observable accessor pinnedParticipantIdentity: string | null = null;
  /** The user has chosen by hand, which ends the view's automatic choice. */
  @observable accessor userOverride = false;

  @action setLayoutMode(mode: LayoutMode): void {
    this.layoutMode = mode;
  }

  @action setPinnedParticipant(identity: string | null): void {
    this.pinnedParticipantIdentity = identity;
    this.layoutMode = identity ? "focus" : "grid";
  }

  /** The user's own choice of whom to see large, or of the grid again. */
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
