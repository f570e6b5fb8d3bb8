/** Opens the system's file chooser. Resolves with the chosen files, or none when it is cancelled. */
export function openFilePicker({ multiple = false, accept = "" } = {}): Promise<File[]> {
  const input = Object.assign(document.createElement("input"), { type: "file", multiple, accept });
  return new Promise((resolve) => {
    input.onchange = () => resolve([...(input.files ?? [])]);
    input.oncancel = () => resolve([]);
    input.click();
  });
}
