/** Whether the term is a subsequence of the text. */
export function hasLettersInOrder(text: string, term: string): boolean {
  let from = 0;
  for (const letter of term) {
    const found = text.indexOf(letter, from);
    if (found < 0) return false;
    from = found + letter.length;
  }
  return true;
}
