import type { Id } from "@/core/wire/common";

/** A stretch of what the editor shows that stands for markup: a mention, a channel or an emoji. */
export interface ComposerSegment {
  type: "user" | "role" | "special" | "channel" | "emoji";
  id: Id;
  displayText: string;
  actualText: string;
  start: number;
  end: number;
}

export interface TextChange {
  changeStart: number;
  /** In the old text. */
  changeEnd: number;
  replacementLength: number;
}

/** Knows which parts of an editor's text are markup in disguise, while the text changes around them. */
export class SegmentManager {
  private segments: readonly ComposerSegment[] = [];
  private text = "";

  /** What was replaced, as late in the text as it can be: typing right behind a mention leaves it whole. */
  static detectChange(before: string, after: string): TextChange {
    let changeStart = 0;
    while (changeStart < Math.min(before.length, after.length) && before[changeStart] === after[changeStart]) {
      changeStart++;
    }
    let changeEnd = before.length;
    let end = after.length;
    while (changeEnd > changeStart && end > changeStart && before[changeEnd - 1] === after[end - 1]) {
      changeEnd--;
      end--;
    }
    return { changeStart, changeEnd, replacementLength: end - changeStart };
  }

  getSegments(): readonly ComposerSegment[] {
    return this.segments;
  }

  /** Begins anew with a text whose segments are known. */
  load({ text, segments }: { text: string; segments: readonly ComposerSegment[] }): string {
    this.text = text;
    this.segments = segments;
    return text;
  }

  /** The editor's text is now this one. Segments move with it; those that were touched turn into plain text. */
  handleTextChange(text: string): void {
    const { changeStart, changeEnd, replacementLength } = SegmentManager.detectChange(this.text, text);
    const shift = replacementLength - (changeEnd - changeStart);
    this.text = text;
    this.segments = this.segments.flatMap((segment) => {
      if (segment.end <= changeStart) return segment;
      if (segment.start >= changeEnd) {
        return { ...segment, start: segment.start + shift, end: segment.end + shift };
      }
      return [];
    });
  }

  /** Puts the segment in place of a part of the text, and returns the new text. */
  replace(from: number, to: number, segment: Omit<ComposerSegment, "start" | "end">): string {
    const { displayText } = segment;
    this.handleTextChange(this.text.slice(0, from) + this.text.slice(to));
    const text = this.text.slice(0, from) + displayText + this.text.slice(from);
    this.handleTextChange(text);
    this.segments = [...this.segments, { ...segment, start: from, end: from + displayText.length }];
    return text;
  }

  /** The message as it is sent. */
  toMarkup(text: string, from = 0, to = text.length): string {
    let markup = text.slice(from, to);
    const inside = this.segments.filter(({ start, end }) => start >= from && end <= to);
    for (const { start, end, actualText } of inside.toSorted((a, b) => b.start - a.start)) {
      markup = markup.slice(0, start - from) + actualText + markup.slice(end - from);
    }
    return markup;
  }
}
