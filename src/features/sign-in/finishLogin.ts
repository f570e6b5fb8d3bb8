import type { Session } from "./loginRequests";

/** Adopts the session and goes where the person wanted to go. */
export async function finishLogin(session: Session, path?: string): Promise<void> {
  // By now the file is there: it is fetched while people type.
  const { AuthService } = await import("@/gateway/AuthService");
  await AuthService.completeLogin({ ...session, path });
}
