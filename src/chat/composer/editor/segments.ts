/** A range of the editor's text that stands for markup: a mention, a channel or an emoji. */
export interface ComposerSegment {
  actualText: string;
  start: number;
  end: number;
}

/** Display text with the segments inside it, in text order. */
export interface SegmentedText {
  readonly text: string;
  readonly segments: readonly ComposerSegment[];
}

export interface TextChange {
  changeStart: number;
  /** The end of the replaced range in the old text. */
  changeEnd: number;
  replacementLength: number;
}

export const plainText = (text: string): SegmentedText => ({ text, segments: [] });

/**
 * Finds the replaced range. The texts alone can't tell where one of several equal characters was typed or deleted, so
 * the caret decides: nothing after it counts as changed.
 */
export function detectChange(before: string, after: string, caret: number): TextChange {
  let changeEnd = before.length;
  let end = after.length;
  while (changeEnd > 0 && end > caret && before[changeEnd - 1] === after[end - 1]) {
    changeEnd--;
    end--;
  }
  // Most key presses only insert or delete text, so one comparison is enough.
  const shorter = Math.min(changeEnd, end);
  let changeStart = before.slice(0, shorter) === after.slice(0, shorter) ? shorter : 0;
  while (changeStart < changeEnd && changeStart < end && before[changeStart] === after[changeStart]) changeStart++;
  return { changeStart, changeEnd, replacementLength: end - changeStart };
}

const move = (segment: ComposerSegment, by: number) => ({
  ...segment,
  start: segment.start + by,
  end: segment.end + by,
});

/** Replaces a range. Later segments move along; those that the range cuts into become plain text. */
export function replaceRange(value: SegmentedText, from: number, to: number, inserted: SegmentedText): SegmentedText {
  const shift = inserted.text.length - (to - from);
  return {
    text: value.text.slice(0, from) + inserted.text + value.text.slice(to),
    segments: [
      ...value.segments.filter(({ end }) => end <= from),
      ...inserted.segments.map((segment) => move(segment, from)),
      ...value.segments.filter(({ start }) => start >= to).map((segment) => move(segment, shift)),
    ],
  };
}

/** Returns a range of the text with the segments that lie wholly inside it. */
export const sliceRange = ({ text, segments }: SegmentedText, from: number, to: number): SegmentedText => ({
  text: text.slice(from, to),
  segments: segments.filter(({ start, end }) => start >= from && end <= to).map((segment) => move(segment, -from)),
});

export const joinTexts = (...parts: readonly SegmentedText[]): SegmentedText =>
  parts.reduce((joined, part) => replaceRange(joined, joined.text.length, joined.text.length, part));

/** Returns the markup, which is saved and sent. */
export function displayToActual({ text, segments }: SegmentedText): string {
  let markup = "";
  let position = 0;
  for (const { start, end, actualText } of segments) {
    markup += text.slice(position, start) + actualText;
    position = end;
  }
  return markup + text.slice(position);
}
