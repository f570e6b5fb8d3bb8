import { HttpClient } from "@/core/http/HttpClient";

/** A little less than the platform allows, so that no request carries a token that ends on the way. */
const VALID_FOR = 270_000;

/** Remembers for a while that the person has proved who they are. Never stored, never shown. */
export const SudoTokenStore = new (class SudoTokenStore {
  private token: string | null = null;
  private expiresAt = 0;

  constructor() {
    // Loaded after the messages. A request that needs the questions sooner waits for them.
    HttpClient.setSudoHandler(async (order) =>
      (await import("./SudoPromptStore")).SudoPromptStore.requestVerification(order),
    );
    HttpClient.setSudoTokenProvider(() => this.getValidToken());
    HttpClient.setSudoTokenInvalidator(() => this.clearToken());
  }

  getValidToken() {
    return Date.now() < this.expiresAt ? this.token : null;
  }

  setToken(token: string) {
    this.token = token;
    this.expiresAt = Date.now() + VALID_FOR;
  }

  clearToken() {
    this.token = null;
    this.expiresAt = 0;
  }

  reset() {
    this.clearToken();
  }
})();
