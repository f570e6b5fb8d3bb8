/** Less than any keyboard takes, and more than a browser's own bars. */
const SMALLEST = 100;

/**
 * Safari lays the phone's keyboard over the page, and only the visual viewport tells of it. Other browsers make the page
 * smaller, as `index.html` asks them to.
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
    // Safari has moved the whole page up to show the field. In a list that became shorter, it may lie further down.
    window.scrollTo(0, 0);
    const field = document.activeElement;
    if (height > 0) (field?.closest("[data-focus-ring]") ?? field)?.scrollIntoView({ block: "nearest" });
  }
  visualViewport.addEventListener("resize", () => update(visualViewport));
  update(visualViewport);
}
