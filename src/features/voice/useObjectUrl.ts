import { useEffect, useState } from "react";

/** An address for the blob, valid while it is shown. */
export function useObjectUrl(blob: Blob | null | undefined): string | undefined {
  const [url, setUrl] = useState<string>();
  useEffect(() => {
    const next = blob ? URL.createObjectURL(blob) : undefined;
    setUrl(next);
    return () => void (next && URL.revokeObjectURL(next));
  }, [blob]);
  return url;
}
