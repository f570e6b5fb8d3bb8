const CANDIDATES = 'a[href], button, input, select, textarea, summary, iframe, [tabindex], [contenteditable="true"]';

/** Of radio buttons that belong together, Tab reaches the chosen one alone. */
function isPassedOver(element: HTMLElement): boolean {
  if (!(element instanceof HTMLInputElement) || element.type !== "radio" || element.checked) return false;
  return document.querySelector(`input[type="radio"][name="${CSS.escape(element.name)}"]:checked`) !== null;
}

/** What Tab leads to inside an element, in its order. */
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

/** Lets Tab go on at the other end where it would leave the surfaces, which lie above all else. */
export function keepTabInside(event: KeyboardEvent, surfaces: readonly HTMLElement[]): void {
  const stops = surfaces.flatMap(findTabbable);
  const [from, to] = event.shiftKey ? [stops[0], stops.at(-1)] : [stops.at(-1), stops[0]];
  const active = document.activeElement as HTMLElement;
  // Backwards from the surface itself, which is no stop, there is nothing more inside.
  const isLeaving = stops.length === 0 || active === from || (event.shiftKey && !stops.includes(active));
  if (!isLeaving) return;
  event.preventDefault();
  to?.focus();
}
