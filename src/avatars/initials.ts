/** The first character, whole: an emoji is two code units. */
const firstOf = ([first = ""]: string) => first;

/** The letter that stands for a person without a picture. */
export const getInitial = (name: string) => firstOf(name).toUpperCase();

/** The first character of every word, of as many as a picture has room for. */
export function getInitials(name: string): string {
  return (name.match(/\S+/g) ?? []).slice(0, 3).map(firstOf).join("");
}
