/** The first character, whole: an emoji is two code units, and a flag is two letters of its own. */
const firstOf = (text: string) => /^(\p{RI}{2}|.)/su.exec(text)?.[0] ?? "";

/** The letter that stands for a person without a picture. */
export const getInitial = (name: string) => firstOf(name).toUpperCase();

/** The first character of every word. */
export function getInitials(name: string): string {
  return (name.match(/\S+/g) ?? []).map(firstOf).join("");
}

export function getInitialsLengthClass(initials: string): "short" | "medium" | "long" {
  if (initials.length <= 2) return "short";
  return initials.length <= 4 ? "medium" : "long";
}
