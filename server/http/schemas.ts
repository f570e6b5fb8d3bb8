// Field schemas for `parseBody`, with messages that a form can show.
import * as v from "valibot";

export const id = v.pipe(v.string(), v.regex(/^\d{1,20}$/));

/**
 * A permission set as decimal text.
 * @alias
 */
export const bits = id;

export const ids = v.array(id);

export const text = (min: number, max: number) =>
  v.pipe(
    v.string("This must be text."),
    v.minLength(min, min === 1 ? "This can't be empty." : `Use at least ${min} characters.`),
    v.maxLength(max, `Use at most ${max} characters.`),
  );

export function integer(min: number, max: number) {
  const message = `Choose a number from ${min} to ${max}.`;
  return v.pipe(v.number(message), v.integer(message), v.minValue(min, message), v.maxValue(max, message));
}

export const color = integer(0, 0xffffff);

const TAGS = "Use at most 10 tags of up to 30 characters.";
export const tags = v.pipe(
  v.array(v.pipe(v.string(), v.minLength(1, TAGS), v.maxLength(30, TAGS))),
  v.maxLength(10, TAGS),
);

export const time = v.pipe(
  v.string(),
  v.check((text) => !Number.isNaN(Date.parse(text))),
);
