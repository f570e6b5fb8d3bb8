// Colours are numbers, 0xRRGGBB. Some have an alpha value before the red, 0xAARRGGBB.

const UNCOLORED_ROLE = "rgb(219, 222, 225)";

export const channels = (color: number) => [(color >> 16) & 255, (color >> 8) & 255, color & 255] as const;

export const colorToHex = (color: number): string => `#${(color & 0xffffff).toString(16).padStart(6, "0")}`;

/** The colour code in upper case, as shown to the user. */
export const colorIntToHex = (color: number): string => colorToHex(color).toUpperCase();

export const colorToRgba = (color: number, alpha = (color >>> 24) / 255): string =>
  `rgba(${channels(color).join(", ")}, ${alpha})`;

export const roleColorToRgb = (color: number): string =>
  color ? `rgb(${channels(color).join(", ")})` : UNCOLORED_ROLE;

/** Makes a colour that a user chose light or dark enough to be readable as text in the current theme. */
export const toTextColor = (color: string | undefined): string | undefined =>
  color &&
  `oklch(from ${color} clamp(var(--colored-text-darkest), l, var(--colored-text-lightest)) calc(c * min(1, l / var(--colored-text-darkest), var(--colored-text-lightest) / l)) h)`;
