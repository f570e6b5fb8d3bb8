import { reaction } from "mobx";
import { useEffect, useState } from "react";
import { ConnectionStore } from "./ConnectionStore";

/**
 * Returns whether a picture has failed to load, and the handler for its `error` event. The picture is tried again once
 * the connection is back.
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
