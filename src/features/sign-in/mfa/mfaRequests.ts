import { Logger } from "@/core/util/Logger";
import { postAuth, type Session, type SessionAnswer, toSession } from "../loginRequests";

const log = new Logger("AuthService");

export async function verifyCode(
  method: "totp" | "sms",
  code: string,
  ticket: string,
  invite_code?: string,
): Promise<Session> {
  try {
    return toSession(await postAuth<SessionAnswer>(`/auth/login/mfa/${method}`, { code, ticket, invite_code }));
  } catch (error) {
    log.error("MFA authentication failed", method, error);
    throw error;
  }
}

export async function sendSmsCode(ticket: string): Promise<void> {
  try {
    await postAuth("/auth/login/mfa/sms/send", { ticket });
  } catch (error) {
    log.error("Failed to send SMS MFA code", error);
    throw error;
  }
}
