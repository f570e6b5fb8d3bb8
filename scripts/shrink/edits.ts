export type Edit = [start: number, end: number, text: string];

/** Replaces ranges that don't overlap. Line breaks are kept, so that stack traces still name the right lines. */
export function applyEdits(code: string, edits: Edit[]): { code: string; map: null } {
  let edited = "";
  let position = 0;
  for (const [start, end, text] of edits.toSorted((a, b) => a[0] - b[0])) {
    edited += code.slice(position, start) + text + code.slice(start, end).replace(/[^\n]/g, "");
    position = end;
  }
  return { code: edited + code.slice(position), map: null };
}
