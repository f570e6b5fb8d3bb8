import { useEffect, useRef } from "react";
import type { Session } from "./loginRequests";

/**
 * Gives `take` the session that a step of signing in brings, however late. Whoever has left the step by then is doing
 * something else, perhaps with another account: such a login is ended. The second result tells whether they have left.
 */
export function useWantedSession(take: (session: Session) => Promise<void>) {
  const isShown = useRef(false);
  useEffect(() => {
    isShown.current = true;
    return () => {
      isShown.current = false;
    };
  }, []);
  const finish = async (session: Session) => {
    if (isShown.current) return take(session);
    const { AuthService } = await import("@/gateway/AuthService");
    await AuthService.endLogin(session);
  };
  return [finish, () => !isShown.current] as const;
}
