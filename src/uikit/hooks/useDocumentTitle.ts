import { useEffect } from "react";
import { setDocumentTitle } from "@/core/window/documentTitle";

type Part = string | null | undefined;

/** Sets the document title while mounted; empty parts are left out. */
export function useDocumentTitle(parts: Part | readonly Part[], options: { preserveTitleOnUnmount?: boolean } = {}) {
  const isPreserved = options.preserveTitleOnUnmount;
  const shown = (Array.isArray(parts) ? parts : [parts]).map((part) => part?.trim()).filter(Boolean);
  const key = shown.join("\n");

  useEffect(() => {
    const restore = setDocumentTitle(key ? key.split("\n") : []);
    return isPreserved ? undefined : restore;
  }, [key, isPreserved]);
}
