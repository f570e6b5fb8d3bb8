/**
 * Whether the key belongs to an input method, such as the Enter that confirms a Japanese word. Safari ends the
 * composition before that key's event, and only marks the event with the key code 229.
 */
export const isComposing = (event: KeyboardEvent): boolean => event.isComposing || event.keyCode === 229;
