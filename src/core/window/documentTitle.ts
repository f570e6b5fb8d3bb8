const PRODUCT = "Nembra";

let title = PRODUCT;
let mentionCount = 0;
let hasUnread = false;
let isDue = false;

/** Once for all changes of a task: each write is a message to the browser, and a page's title replaces another's. */
function write(): void {
  if (typeof document === "undefined" || isDue) return;
  isDue = true;
  queueMicrotask(() => {
    isDue = false;
    const mark = mentionCount > 0 ? `(${mentionCount}) ` : hasUnread ? "• " : "";
    document.title = mark + title;
  });
}

/** Sets the document title, and returns a function that restores the former one. */
export function setDocumentTitle(parts: readonly string[]): () => void {
  const former = title;
  title = parts.length > 0 ? `${PRODUCT} | ${parts.join(" | ")}` : PRODUCT;
  write();
  return () => {
    title = former;
    write();
  };
}

/** Prefixes every title with the unread count. */
export function setDocumentTitleCounts(counts: { mentionCount: number; hasUnread: boolean }): void {
  ({ mentionCount, hasUnread } = counts);
  write();
}
