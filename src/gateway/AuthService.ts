import { HTTPResponseError } from "@/core/http/HTTPResponseError";
import { HttpClient } from "@/core/http/HttpClient";
import { Logger } from "@/core/util/Logger";
import { id, ifPresent, string } from "@/core/wire/normalize/fields";
import { AccountManager, type NewSession } from "./AccountManager";
import { AuthenticationStore } from "./AuthenticationStore";
import { ConnectionStore } from "./ConnectionStore";
import { SessionManager } from "./SessionManager";
import { withPlatformHeader } from "./withPlatformHeader";

const log = new Logger("AuthService");

/** The outcome of a request for another verification email. */
export type AuthRequestResult = "SUCCESS" | "EXPIRED_TOKEN" | "RATE_LIMITED" | "SERVER_ERROR";

export const AuthService = {
  async resendVerificationEmail(): Promise<AuthRequestResult> {
    try {
      const headers = withPlatformHeader();
      await HttpClient.post({ url: "/auth/verify/resend", headers, failImmediatelyWhenRateLimited: true });
      return "SUCCESS";
    } catch (error) {
      if (error instanceof HTTPResponseError && error.status === 429) return "RATE_LIMITED";
      log.error("Failed to resend verification email", error);
      return "SERVER_ERROR";
    }
  },

  /** Asks the session's own instance for a code that signs the desktop app in to the same account. */
  async createHandoffCode({ token, userId, instance }: NewSession) {
    const caller = { api: instance.apiEndpoint, token: null };
    const { code } = (await HttpClient.post<{ code: string }>({ url: "/auth/handoff/initiate", caller })).body;
    await HttpClient.post({ url: "/auth/handoff/complete", caller }, { code, token, user_id: userId });
    return code;
  },

  /** The last step of every way to sign in. Checks the token and the user id that the instance has sent. */
  async completeLogin({ token, userId, ...session }: NewSession) {
    await AccountManager.switchToNewAccount({ ...session, token: string(token), userId: ifPresent(id)(userId) });
    AuthenticationStore.handleMfaTicketClear();
  },

  /** Ends a login that the client has just received but won't use. */
  async endLogin({ token, instance }: Pick<NewSession, "token" | "instance">) {
    await HttpClient.post({ url: "/auth/logout", caller: { api: instance.apiEndpoint, token } }).catch((error) =>
      log.warn("Logout request failed", error),
    );
  },

  /** Connects to the gateway if the user is signed in and not connected yet. */
  ensureSessionStarted() {
    if (SessionManager.isAuthenticated) void ConnectionStore.startSession();
  },
};
