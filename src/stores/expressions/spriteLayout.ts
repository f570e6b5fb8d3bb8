// The layout of the emoji sprite sheets, for the picker and for the script that draws them.
export const EMOJI_SPRITE_SIZE = 32;
export const EMOJI_SPRITE_COLUMNS = 42;
export const EMOJI_DIVERSITY_SPRITE_COLUMNS = 10;
