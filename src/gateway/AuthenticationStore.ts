import { action, observable, observableRef } from "mobx";
import { SessionManager } from "./SessionManager";

export interface MfaMethods {
  sms: boolean;
  totp: boolean;
  webauthn: boolean;
}

/** Whether the user is signed in, and the step of the sign-in form. */
export const AuthenticationStore = new (class AuthenticationStore {
  @observable accessor loginState: "default" | "mfa" = "default";
  @observable accessor currentMfaTicket: string | null = null;
  @observableRef accessor availableMfaMethods: MfaMethods | null = null;

  get isAuthenticated() {
    return SessionManager.isAuthenticated;
  }

  @action handleMfaTicketSet({ ticket, sms, totp, webauthn }: { ticket: string } & MfaMethods) {
    this.loginState = "mfa";
    this.currentMfaTicket = ticket;
    this.availableMfaMethods = { sms, totp, webauthn };
  }

  @action handleMfaTicketClear() {
    this.loginState = "default";
    this.currentMfaTicket = null;
    this.availableMfaMethods = null;
  }
})();
