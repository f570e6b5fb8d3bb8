/**
 * What is dropped where nothing takes it would open in place of the page, and end a call: a file, and in some browsers a
 * link, a picture of another page or a selected address, too.
 */
export function stopStrayDrops(): void {
  for (const type of ["dragover", "drop"] as const) {
    window.addEventListener(type, (event) => {
      const { target, dataTransfer } = event;
      const isFile = dataTransfer?.types.includes("Files");
      if (target instanceof Element && target.matches(isFile ? "input[type=file]" : ":read-write")) return;
      event.preventDefault();
      // The open channel takes files from the whole window.
      if (dataTransfer && !isFile) dataTransfer.dropEffect = "none";
    });
  }
}
