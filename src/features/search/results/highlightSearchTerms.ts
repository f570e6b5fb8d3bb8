const NAME = "channel-search-highlight";

const escapeTerm = (term: string) => term.replace(/[\\^$.*+?()[\]{}|]/g, "\\$&");

/** Marks the terms in the container's text, without changing the DOM. Older browsers mark nothing. */
export function highlightSearchTerms(container: Element, terms: readonly string[]): void {
  clearSearchHighlights();
  if (!CSS.highlights || terms.length === 0) return;
  const pattern = new RegExp(
    terms
      .toSorted((a, b) => b.length - a.length)
      .map(escapeTerm)
      .join("|"),
    "giu",
  );
  const highlight = new Highlight();
  const walker = document.createTreeWalker(container, NodeFilter.SHOW_TEXT);
  for (let node = walker.nextNode(); node; node = walker.nextNode()) {
    if (node.parentElement?.closest("button, time")) continue;
    for (const { index, 0: match } of node.nodeValue!.matchAll(pattern)) {
      const range = new Range();
      range.setStart(node, index);
      range.setEnd(node, index + match.length);
      highlight.add(range);
    }
  }
  CSS.highlights.set(NAME, highlight);
}

export function clearSearchHighlights(): void {
  CSS.highlights?.delete(NAME);
}
