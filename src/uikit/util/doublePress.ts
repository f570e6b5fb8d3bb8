/** Milliseconds within which a second press belongs to the first: as long as a double click may take. */
export const DOUBLE_PRESS_MS = 500;
