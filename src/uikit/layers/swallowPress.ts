const PARTS_OF_A_PRESS = ["mousedown", "click"];
const NEXT_ACTIONS = ["pointerdown", "keydown"];

/**
 * The press that closes what lay above the page does nothing else: called as it begins, this keeps the rest of it from
 * whatever it lands on, and from taking the focus along.
 */
export function swallowPress(): void {
  const press = new AbortController();
  const options = { capture: true, signal: press.signal };
  for (const type of PARTS_OF_A_PRESS) {
    window.addEventListener(
      type,
      (event) => {
        event.preventDefault();
        event.stopPropagation();
        if (type === "click") press.abort();
      },
      options,
    );
  }
  // A finger that scrolls clicks nothing: the next press is another one.
  for (const type of NEXT_ACTIONS) window.addEventListener(type, () => press.abort(), options);
}
