import type { Session } from "./loginRequests";

/** Signs in with the session, and opens `path`. */
export async function finishLogin(session: Session, path?: string): Promise<void> {
  // Usually this file has already loaded, because it is fetched while the user types.
  const { AuthService } = await import("@/gateway/AuthService");
  await AuthService.completeLogin({ ...session, path });
}
