/** Returns the first whole character. An emoji can have two code units, and a flag has two code points. */
const firstOf = (text: string) => /^(\p{RI}{2}|.)/su.exec(text)?.[0] ?? "";

/** Returns the first character of a name in upper case, which is shown for a user without a picture. */
export const getInitial = (name: string) => firstOf(name).toUpperCase();

/** Returns the first characters of all words. */
export function getInitials(name: string): string {
  return (name.match(/\S+/g) ?? []).map(firstOf).join("");
}

export function getInitialsLengthClass(initials: string): "short" | "medium" | "long" {
  if (initials.length <= 2) return "short";
  return initials.length <= 4 ? "medium" : "long";
}
