/**
 * Prevents drops that no element accepts. The browser would open the dropped file in place of the page, which also ends
 * a call. Some browsers also open a dropped link, a picture of another page or a selected address. On Linux, Chrome goes
 * by the last event before the drop, which is "dragenter" if the pointer has just reached another element.
 */
export function stopStrayDrops(): void {
  for (const type of ["dragenter", "dragover", "drop"] as const) {
    window.addEventListener(type, (event) => {
      const { target, dataTransfer } = event;
      const isFile = dataTransfer?.types.includes("Files");
      if (target instanceof Element && target.matches(isFile ? "input[type=file]" : ":read-write")) return;
      event.preventDefault();
      // Only files keep their drop effect, because the open channel accepts them anywhere in the window.
      if (dataTransfer && !isFile) dataTransfer.dropEffect = "none";
    });
  }
}
