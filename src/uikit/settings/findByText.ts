/** Returns the element with this text, or else the first that begins with it: the desktop app has longer labels. */
export function findByText(root: Element, text: string): HTMLElement | undefined {
  const walker = document.createTreeWalker(root, NodeFilter.SHOW_TEXT);
  let beginning: Node | undefined;
  for (let node = walker.nextNode(); node; node = walker.nextNode()) {
    const shown = node.nodeValue?.trim();
    if (shown === text) return node.parentElement ?? undefined;
    if (shown?.startsWith(text)) beginning ??= node;
  }
  return beginning?.parentElement ?? undefined;
}
