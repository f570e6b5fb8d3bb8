// Contrast, conversion and parsing of colours, for pickers and profiles.
import { channels, colorIntToHex } from "./ColorUtils";

const clampColorChannel = (channel: number) => Math.min(255, Math.max(0, Math.round(channel)));

const fromChannels = (parts: readonly number[]) =>
  parts.reduce((color, part) => (color << 8) | clampColorChannel(part), 0);

const linear = (channel: number) => {
  const part = channel / 255;
  return part <= 0.03928 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4;
};

function getLuminance(color: number): number {
  const [red, green, blue] = channels(color);
  return 0.2126 * linear(red) + 0.7152 * linear(green) + 0.0722 * linear(blue);
}

/** Returns the colour for text on this background. 0 stands for a role without a colour, which is shown light grey. */
export function contrastTextColor(color: number): "black" | "white" {
  return color === 0 || getLuminance(color) > 0.5 ? "black" : "white";
}

/** Returns black or white, whichever has more contrast to this background. */
export function contrastIconColor(color: number): "black" | "white" {
  const shade = getLuminance(color) + 0.05;
  return shade / 0.05 > 1.05 / shade ? "black" : "white";
}

/** Hue in degrees, saturation and brightness from 0 to 100. */
export interface HsbColor {
  hue: number;
  saturation: number;
  brightness: number;
}

export function colorToHsb(color: number): HsbColor {
  const [red, green, blue] = channels(color);
  const most = Math.max(red, green, blue);
  const range = most - Math.min(red, green, blue);
  if (range === 0) return { hue: 0, saturation: 0, brightness: (most / 255) * 100 };
  const [start, lean] = most === red ? [6, green - blue] : most === green ? [2, blue - red] : [4, red - green];
  return { hue: ((start + lean / range) % 6) * 60, saturation: (range / most) * 100, brightness: (most / 255) * 100 };
}

export function hsbToColor({ hue, saturation, brightness }: HsbColor): number {
  return fromChannels(
    [5, 3, 1].map((offset) => {
      const sixth = (offset + hue / 60) % 6;
      const lack = Math.max(0, Math.min(sixth, 4 - sixth, 1));
      return (brightness / 100) * (1 - (saturation / 100) * lack) * 255;
    }),
  );
}

/** Parses a hex or CSS colour, without its alpha value. Null if it is invalid. */
export function parseColorInput(input: string): { hex: string; num: number } | null {
  const text = input.trim();
  const num = readColor(text.startsWith("#") ? text : normalizeCssColor(text));
  return num === null ? null : { hex: colorIntToHex(num), num };
}

function readColor(text: string): number | null {
  const digits = /^#([\da-f]{3,4}|[\da-f]{6}|[\da-f]{8})$/i.exec(text)?.[1];
  if (digits) return Number.parseInt((digits.length > 4 ? digits : digits.replace(/./g, "$&$&")).slice(0, 6), 16);
  const rgb = /^rgba?\((\d+),\s*(\d+),\s*(\d+)/i.exec(text);
  return rgb && fromChannels(rgb.slice(1).map(Number));
}

/** Returns the colour in the browser's notation; empty if the text isn't a colour. */
function normalizeCssColor(text: string): string {
  const context = document.createElement("canvas").getContext("2d");
  if (!context) return "";
  // A canvas keeps its former color on invalid input; trying with two former colors detects that.
  const [first, second] = ["#000000", "#123456"].map((before) => {
    context.fillStyle = before;
    context.fillStyle = text;
    return context.fillStyle;
  });
  return first === second ? (first ?? "") : "";
}
