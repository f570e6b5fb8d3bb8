/**
 * Whether the key belongs to an input method, as the Enter that confirms a Japanese word does. Safari ends the
 * composition before it tells of that key, and only marks it with 229.
 */
export const isComposing = (event: KeyboardEvent): boolean => event.isComposing || event.keyCode === 229;
