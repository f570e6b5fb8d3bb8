/*
 * Paints matches with the CSS Custom Highlight API, which styles ranges without adding elements,
 * so React's DOM stays as it is. Each change inside the element restarts a short timer, after
 * which all ranges are built anew.
 */
import { type RefObject, useEffect } from "react";

/** The highlight's name, which `SearchResults.module.css` uses to style it. */
const NAME = "settings-search-highlight";
const SETTLE_MS = 50;

/** Highlights all occurrences of a text inside the element, also when its content changes. */
export function useHighlightedText(container: RefObject<HTMLElement | null>, text: string): void {
  useEffect(() => {
    const element = container.current;
    if (!element || !text || !("highlights" in CSS)) return;
    // Special characters are escaped, so "c++" is searched literally instead of throwing as a
    // malformed pattern.
    const pattern = new RegExp(text.replace(/[\\^$.*+?()[\]{}|/]/g, "\\$&"), "giu");
    let timer: ReturnType<typeof setTimeout>;

    function mark(root: HTMLElement) {
      const ranges: Range[] = [];
      const walker = document.createTreeWalker(root, NodeFilter.SHOW_TEXT);
      for (let node = walker.nextNode(); node; node = walker.nextNode()) {
        // Each text node is searched on its own, so a match can't span two elements.
        for (const { 0: found, index } of node.nodeValue?.matchAll(pattern) ?? []) {
          const range = document.createRange();
          range.setStart(node, index);
          range.setEnd(node, index + found.length);
          ranges.push(range);
        }
      }
      CSS.highlights.set(NAME, new Highlight(...ranges));
    }

    const schedule = () => {
      clearTimeout(timer);
      timer = setTimeout(() => mark(element), SETTLE_MS);
    };
    schedule();
    // Setting a highlight doesn't change the DOM, so `mark` doesn't trigger this observer again.
    const observer = new MutationObserver(schedule);
    observer.observe(element, { childList: true, characterData: true, subtree: true });
    return () => {
      observer.disconnect();
      clearTimeout(timer);
      CSS.highlights.delete(NAME);
    };
  }, [container, text]);
}
