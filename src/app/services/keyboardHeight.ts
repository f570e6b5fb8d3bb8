/** In pixels: less than any keyboard's height, and more than that of a browser's own bars. */
const SMALLEST = 100;

/**
 * Sets `--keyboard-height` for Safari, which lays a phone's keyboard over the page and reports it only through the
 * visual viewport. Other browsers make the page smaller, as `index.html` asks them to.
 */
export function followKeyboardHeight(): void {
  const { visualViewport } = window;
  if (!visualViewport) return;
  let height = 0;
  function update({ height: visible, scale }: VisualViewport) {
    // Zooming in makes the viewport smaller as well.
    const hidden = Math.round(window.innerHeight - visible * scale);
    const next = hidden > SMALLEST ? hidden : 0;
    if (next === height) return;
    height = next;
    document.documentElement.style.setProperty("--keyboard-height", `${height}px`);
    // Undoes Safari's scrolling of the whole page. Instead, only the area around the focused field is scrolled.
    window.scrollTo(0, 0);
    const field = document.activeElement;
    if (height > 0) (field?.closest("[data-focus-ring]") ?? field)?.scrollIntoView({ block: "nearest" });
  }
  visualViewport.addEventListener("resize", () => update(visualViewport));
  update(visualViewport);
}
