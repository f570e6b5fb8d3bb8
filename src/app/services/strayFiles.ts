const isForField = ({ target }: DragEvent) => target instanceof Element && target.matches("input[type=file]");

/** A file that is dropped where nothing takes it would open in place of the page, and end a call. */
export function stopStrayFiles(): void {
  for (const type of ["dragover", "drop"] as const) {
    window.addEventListener(type, (event) => {
      if (event.dataTransfer?.types.includes("Files") && !isForField(event)) event.preventDefault();
    });
  }
}
