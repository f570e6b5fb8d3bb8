/**
 * Where the next marks stand in one text. An answer is kept until the scan has passed it, so that a text full of
 * openings without an end is read once and not once for each of them.
 */
export interface SearchIndex {
  text: string;
  answers: Map<string, { from: number; position: number }> | null;
  brackets: Map<number, number> | null;
  parentheses: Map<number, number> | null;
}

export const createSearchIndex = (text: string): SearchIndex => ({
  text,
  answers: null,
  brackets: null,
  parentheses: null,
});

/** The first `mark` at or after a position, or Infinity. */
export function findNext(index: SearchIndex, mark: string, from: number): number {
  index.answers ??= new Map();
  const known = index.answers.get(mark);
  if (known && known.from <= from && from <= known.position) return known.position;
  const found = index.text.indexOf(mark, from);
  const position = found < 0 ? Number.POSITIVE_INFINITY : found;
  index.answers.set(mark, { from, position });
  return position;
}

/** Where the square bracket that opens here closes. A backslash takes the next character out of the count. */
export function findClosingBracket(index: SearchIndex, open: number): number | undefined {
  index.brackets ??= matchPairs(index.text, open, "[", "]", "\\");
  return index.brackets.get(open);
}

/** Where the parenthesis that opens here closes. */
export function findClosingParenthesis(index: SearchIndex, open: number): number | undefined {
  index.parentheses ??= matchPairs(index.text, open, "(", ")");
  return index.parentheses.get(open);
}

function matchPairs(text: string, start: number, opening: string, closing: string, escaping = ""): Map<number, number> {
  const pairs = new Map<number, number>();
  const open: number[] = [];
  const [open0, close0, escape0] = [opening.charCodeAt(0), closing.charCodeAt(0), escaping.charCodeAt(0)];
  for (let position = start; position < text.length; position++) {
    const code = text.charCodeAt(position);
    if (code === escape0) position++;
    else if (code === open0) open.push(position);
    else if (code === close0 && open.length > 0) pairs.set(open.pop()!, position);
  }
  return pairs;
}
