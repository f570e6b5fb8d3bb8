/** The row ids of the empty space above the first and below the last row of a list. */
export const TOP_ZONE = "null-space";
export const BOTTOM_ZONE = "trailing-space";
