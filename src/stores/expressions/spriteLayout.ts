// Shared by the picker and the script that draws the sheets.
export const EMOJI_SPRITE_SIZE = 32;
export const EMOJI_SPRITE_COLUMNS = 42;
export const EMOJI_DIVERSITY_SPRITE_COLUMNS = 10;
