import { useEffect, useRef } from "react";
import type { Session } from "./loginRequests";

/**
 * Returns a function that passes a new session to `take`, and one that returns whether the component has unmounted. A
 * session that arrives after that is ended, because the user may be signing in with another account by then.
 */
export function useSessionWhileMounted(take: (session: Session) => Promise<void>) {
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
