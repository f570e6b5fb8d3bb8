/** The first character of every word. */
export function getInitials(name: string): string {
  return (name.match(/\S+/g) ?? []).map((word) => [...word][0]).join("");
}
