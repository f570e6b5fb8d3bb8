/**
 * Call when an overlay closes. After a double click on it, the second click would meet what lay below: react to a
 * message, open a picture or follow a link.
 */
export function swallowSecondClick(): void {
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
