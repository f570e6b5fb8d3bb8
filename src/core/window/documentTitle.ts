const PRODUCT = "Nembra";

let title = PRODUCT;
let mentionCount = 0;
let hasUnread = false;

function write(): void {
  if (typeof document === "undefined") return;
  const mark = mentionCount > 0 ? `(${mentionCount}) ` : hasUnread ? "• " : "";
  document.title = mark + title;
}

/** Names the page in the window's title and returns what brings the former name back. */
export function setDocumentTitle(parts: readonly string[]): () => void {
  const former = title;
  title = parts.length > 0 ? `${PRODUCT} | ${parts.join(" | ")}` : PRODUCT;
  write();
  return () => {
    title = former;
    write();
  };
}

/** Puts what waits to be read in front of every page's title. */
export function setDocumentTitleCounts(counts: { mentionCount: number; hasUnread: boolean }): void {
  ({ mentionCount, hasUnread } = counts);
  write();
}
