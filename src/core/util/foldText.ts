import removeAccents from "remove-accents";

/** Most names have no accent to look for, and looking is what takes the time. */
const PLAIN = /^[ -~]*$/;

/** A text as searches compare it: without capitals and accents. */
export const foldText = (text: string): string =>
  (PLAIN.test(text) ? text : removeAccents(text.normalize())).toLowerCase();
