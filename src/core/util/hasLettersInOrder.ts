/** Whether the text has all letters of the term in their order, whatever stands between them. */
export function hasLettersInOrder(text: string, term: string): boolean {
  let from = 0;
  for (const letter of term) {
    const found = text.indexOf(letter, from);
    if (found < 0) return false;
    from = found + letter.length;
  }
  return true;
}
