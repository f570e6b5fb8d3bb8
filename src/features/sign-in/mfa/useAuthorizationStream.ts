import { useEffect, useEffectEvent, useState } from "react";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { type Session, type SessionAnswer, toSession } from "../loginRequests";

const ATTEMPTS = 3;
const RETRY_DELAY = 2000;

export type StreamState = "waiting" | "reconnecting" | "lost";

/** Waits until the login is confirmed with the mailed link, on any device. */
export function useAuthorizationStream(ticket: string, onAuthorized: (session: Session) => void) {
  const [state, setState] = useState<StreamState>("waiting");
  const [run, setRun] = useState(0);
  const handleAuthorized = useEffectEvent(onAuthorized);

  // biome-ignore lint/correctness/useExhaustiveDependencies: `run` reconnects after the connection was given up
  useEffect(() => {
    let source: EventSource;
    let timer: ReturnType<typeof setTimeout>;
    let failures = 0;

    const open = () => {
      const query = new URLSearchParams({ ticket });
      source = new EventSource(`${RuntimeConfigStore.home!.apiEndpoint}/auth/ip-authorization/stream?${query}`);
      source.onopen = () => {
        failures = 0;
        setState("waiting");
      };
      source.onmessage = ({ data }) => {
        const answer = readSession(data);
        if (!answer) return;
        source.close();
        handleAuthorized(toSession(answer));
      };
      source.onerror = () => {
        source.close();
        failures++;
        setState(failures < ATTEMPTS ? "reconnecting" : "lost");
        if (failures < ATTEMPTS) timer = setTimeout(open, RETRY_DELAY);
      };
    };

    setState("waiting");
    open();
    return () => {
      source.close();
      clearTimeout(timer);
    };
  }, [ticket, run]);

  return { state, retry: () => setRun((count) => count + 1) };
}

function readSession(data: string): SessionAnswer | null {
  try {
    const answer = JSON.parse(data) as Partial<SessionAnswer>;
    return answer.token && answer.user_id ? (answer as SessionAnswer) : null;
  } catch {
    return null;
  }
}
