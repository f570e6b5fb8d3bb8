/**
 * Cached positions of closing marks in one text. Without this cache, a text full of unclosed brackets would be searched
 * to its end for each bracket.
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

/** Returns the position of the first `mark` at or after `from`, or Infinity. */
export function findNext(index: SearchIndex, mark: string, from: number): number {
  index.answers ??= new Map();
  const known = index.answers.get(mark);
  if (known && known.from <= from && from <= known.position) return known.position;
  const found = index.text.indexOf(mark, from);
  const position = found < 0 ? Number.POSITIVE_INFINITY : found;
  index.answers.set(mark, { from, position });
  return position;
}

/** Returns where the square bracket at `open` closes. Brackets after a backslash don't count. */
export function findClosingBracket(index: SearchIndex, open: number): number | undefined {
  index.brackets ??= matchPairs(index.text, open, "[", "]", "\\");
  return index.brackets.get(open);
}

/** Returns where the parenthesis at `open` closes. */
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
