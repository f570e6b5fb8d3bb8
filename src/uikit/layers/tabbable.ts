const CANDIDATES = 'a[href], button, input, select, textarea, summary, iframe, [tabindex], [contenteditable="true"]';

/** Whether Tab skips the element: in a radio group, only the checked button is a tab stop. */
function isPassedOver(element: HTMLElement): boolean {
  if (!(element instanceof HTMLInputElement) || element.type !== "radio" || element.checked) return false;
  return document.querySelector(`input[type="radio"][name="${CSS.escape(element.name)}"]:checked`) !== null;
}

/** Returns the tab stops inside an element, in order. */
export function findTabbable(root: ParentNode): HTMLElement[] {
  return [...root.querySelectorAll<HTMLElement>(CANDIDATES)].filter(
    (element) =>
      element.tabIndex >= 0 &&
      !element.matches(":disabled") &&
      !element.closest("[inert]") &&
      element.checkVisibility({ visibilityProperty: true }) &&
      !isPassedOver(element),
  );
}

/** Traps the focus: Tab wraps around within the given surfaces. */
export function keepTabInside(event: KeyboardEvent, surfaces: readonly HTMLElement[]): void {
  const stops = surfaces.flatMap(findTabbable);
  const [from, to] = event.shiftKey ? [stops[0], stops.at(-1)] : [stops.at(-1), stops[0]];
  const active = document.activeElement as HTMLElement;
  const isBefore = (stop: Element) => active.compareDocumentPosition(stop) & Node.DOCUMENT_POSITION_PRECEDING;
  // Shift+Tab also wraps from the surface itself, which isn't a tab stop.
  const isLeaving = stops.length === 0 || active === from || (event.shiftKey && !stops.some(isBefore));
  if (!isLeaving) return;
  event.preventDefault();
  to?.focus();
}
