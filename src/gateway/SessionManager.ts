import { action, computed, observable } from "mobx";
import type { Id } from "@/core/wire";
import { type SessionEvent, type SessionState, transitions } from "./sessionStates";

export interface AccountUserData {
  username: string;
  discriminator: string;
  email?: string;
  avatar?: string;
}

/** An account that is signed in on this device. */
export interface SessionAccount {
  userId: Id;
  token: string;
  userData?: AccountUserData;
  lastActive: number;
  /** False once its own server has refused the token. */
  isValid: boolean;
}

export class SessionExpiredError extends Error {
  override name = "SessionExpiredError";

  constructor(message = "Session expired") {
    super(message);
  }
}

/** The one owner of who is signed in, and of the accounts this device remembers. */
export const SessionManager = new (class SessionManager {
  @observable accessor state: SessionState = "idle";
  @observable accessor token: string | null = null;
  @observable accessor userId: Id | null = null;
  @observable accessor isInitialized = false;
  readonly accountMap = observable.map<Id, SessionAccount>([], { deep: false });

  @computed get isAuthenticated() {
    return this.state === "authenticated" || this.state === "connecting" || this.state === "connected";
  }

  @computed get isSwitching() {
    return this.state === "switching";
  }

  @computed get isLoggingOut() {
    return this.state === "logging_out";
  }

  /** The one used last comes first. */
  @computed get accounts(): SessionAccount[] {
    return [...this.accountMap.values()].sort((a, b) => b.lastActive - a.lastActive);
  }

  @computed get currentAccount(): SessionAccount | null {
    return (this.userId && this.accountMap.get(this.userId)) || null;
  }

  canTransition(event: SessionEvent) {
    const { from } = transitions[event];
    return from === "any" || from.includes(this.state);
  }

  @action transition(event: SessionEvent) {
    if (!this.canTransition(event)) return false;
    this.state = transitions[event].to;
    return true;
  }
})();
