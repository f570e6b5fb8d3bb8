// Colours travel as numbers, 0xRRGGBB; some carry their alpha in front of the red.

const UNCOLORED_ROLE = "rgb(219, 222, 225)";

export const channels = (color: number) => [(color >> 16) & 255, (color >> 8) & 255, color & 255] as const;

export const colorToHex = (color: number): string => `#${(color & 0xffffff).toString(16).padStart(6, "0")}`;

/** As people read and type it. */
export const colorIntToHex = (color: number): string => colorToHex(color).toUpperCase();

export const colorToRgba = (color: number, alpha = (color >>> 24) / 255): string =>
  `rgba(${channels(color).join(", ")}, ${alpha})`;

export const roleColorToRgb = (color: number): string =>
  color ? `rgb(${channels(color).join(", ")})` : UNCOLORED_ROLE;

/** A colour that people chose, as light or dark as it must be to be read on the theme's surfaces. */
export const toTextColor = (color: string | undefined): string | undefined =>
  color &&
  `oklch(from ${color} clamp(var(--colored-text-darkest), l, var(--colored-text-lightest)) calc(c * min(1, l / var(--colored-text-darkest), var(--colored-text-lightest) / l)) h)`;
