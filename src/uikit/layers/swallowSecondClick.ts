let lastPressed: EventTarget | null = null;
globalThis.window?.addEventListener("pointerdown", ({ target }) => (lastPressed = target), { capture: true });

/**
 * Call when an overlay closes. After a double click on it, the second click would meet what lay below: react to a
 * message, open a picture or follow a link. Who opens it again right after Back has pressed the opener twice, not it.
 */
export function swallowSecondClick(overlay: Element): void {
  if (lastPressed instanceof Node && lastPressed.isConnected && !overlay.contains(lastPressed)) return;
  const rest = new AbortController();
  for (const type of ["mousedown", "click", "dblclick"] as const) {
    window.addEventListener(
      type,
      (event) => {
        if (event.detail < 2) return rest.abort();
        event.preventDefault();
        event.stopPropagation();
      },
      { capture: true, signal: rest.signal },
    );
  }
}
