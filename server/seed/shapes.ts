/** SVG drawings for a square of 128, centred on the origin. */
export const SHAPES = {
  stoked: `<circle r="58" fill="#ffc83d"/><path d="M-26-8a9 9 0 0 1 18 0M8-8a9 9 0 0 1 18 0" stroke="#5a3a12" stroke-width="8" fill="none"/><path d="M-32 12h64a32 32 0 0 1-64 0z" fill="#5a3a12"/>`,
  longboard: `<path d="M-44 44C-52 0-4-56 46-46 56 4 0 52-44 44z" fill="#f4ead2"/><path d="M-42 42 44-44" stroke="#e0568f" stroke-width="9"/>`,
  barrel: `<circle r="58" fill="#2b7bbb"/><path d="M-50 28C-50-36 30-50 38 4 40 32 4 36 2 12" stroke="#e9fbff" stroke-width="12" fill="none" stroke-linecap="round"/>`,
  flask: `<rect x="-22" y="-28" width="44" height="84" rx="10" fill="#2f9e6e"/><rect x="-16" y="-56" width="32" height="24" rx="6" fill="#d7dde2"/><path d="M-22 0h44" stroke="#fff" stroke-width="7"/>`,
} as const;
