const PRODUCT = "Nembra";
const DELAY_MS = 50;

let title = PRODUCT;
let mentionCount = 0;
let hasUnread = false;
let isDue = false;

/** Sets the browser's title once for all changes of a navigation, after its page is drawn: each change takes time. */
function write(): void {
  if (typeof document === "undefined" || isDue) return;
  isDue = true;
  setTimeout(() => {
    isDue = false;
    const mark = mentionCount > 0 ? `(${mentionCount}) ` : hasUnread ? "• " : "";
    document.title = mark + title;
  }, DELAY_MS);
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
