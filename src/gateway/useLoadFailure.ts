import { reaction } from "mobx";
import { useEffect, useState } from "react";
import { ConnectionStore } from "./ConnectionStore";

/**
 * Whether a picture has failed to load, and what to call when it does. What a lost connection has kept away is asked for
 * again once there is one.
 */
export function useLoadFailure(url: string | null | undefined): [hasFailed: boolean, handleError: () => void] {
  const [failedUrl, setFailedUrl] = useState<string | null>();
  const hasFailed = !!url && url === failedUrl;
  useEffect(() => {
    if (!hasFailed) return;
    const retry = () => setFailedUrl(null);
    window.addEventListener("online", retry);
    const stop = reaction(
      () => ConnectionStore.isConnected,
      (isConnected) => isConnected && retry(),
    );
    return () => {
      window.removeEventListener("online", retry);
      stop();
    };
  }, [hasFailed]);
  return [hasFailed, () => setFailedUrl(url)];
}
