import { useEffect, useState } from "react";

/** Returns an address for the blob. It is valid until the blob changes or the component is unmounted. */
export function useObjectUrl(blob: Blob | null | undefined): string | undefined {
  const [url, setUrl] = useState<string>();
  useEffect(() => {
    const next = blob ? URL.createObjectURL(blob) : undefined;
    setUrl(next);
    return () => void (next && URL.revokeObjectURL(next));
  }, [blob]);
  return url;
}
