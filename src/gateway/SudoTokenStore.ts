import { HttpClient } from "@/core/http/HttpClient";

/** In milliseconds. A little less than the server allows, so that no token expires before its request arrives. */
const VALID_FOR = 270_000;

/** Keeps the token for a recent proof of identity. It stays in memory only. */
export const SudoTokenStore = new (class SudoTokenStore {
  private token: string | null = null;
  private expiresAt = 0;

  constructor() {
    // The prompt loads after the first messages. A request that needs it earlier waits for it.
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
