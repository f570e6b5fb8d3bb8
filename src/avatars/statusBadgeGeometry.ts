interface BadgeSizes {
  badge: number;
  /** The distance from the avatar's right and bottom edges to the middle of the badge. */
  inset: number;
  /** The radius of the hole in the picture around the badge. */
  radius: number;
  phoneHeight: number;
}

// The badge sizes by the avatar's edge length, all in pixels.
const SIZES: Readonly<Record<number, BadgeSizes>> = {
  16: { badge: 10, inset: 3, radius: 5, phoneHeight: 15 },
  20: { badge: 10, inset: 3, radius: 5, phoneHeight: 15 },
  24: { badge: 10, inset: 4, radius: 7, phoneHeight: 15 },
  32: { badge: 10, inset: 5, radius: 8, phoneHeight: 15 },
  36: { badge: 10, inset: 6, radius: 8, phoneHeight: 15 },
  40: { badge: 12, inset: 6, radius: 9, phoneHeight: 18 },
  48: { badge: 14, inset: 6, radius: 10, phoneHeight: 21 },
  56: { badge: 16, inset: 7, radius: 11, phoneHeight: 23 },
  80: { badge: 16, inset: 12, radius: 14, phoneHeight: 23 },
  120: { badge: 24, inset: 20, radius: 20, phoneHeight: 34 },
};
const SMALLEST_WITH_BADGE = 17;
const TYPING_WIDTH = 1.8;

export type BadgeShape = "dot" | "phone" | "typing";

export interface BadgeGeometry {
  width: number;
  height: number;
  right: number;
  bottom: number;
  /** A `clip-path` with a hole for the badge. All shapes have the same path commands, so CSS can animate it. */
  clipPath: string;
}

const known = new Map<string, BadgeGeometry | null>();

/** Returns size and position of an avatar's badge, or null for a small avatar, which has none. */
export function getStatusBadgeGeometry(size: number, shape: BadgeShape): BadgeGeometry | null {
  const key = `${size} ${shape}`;
  const geometry = known.get(key) ?? (size < SMALLEST_WITH_BADGE ? null : measure(size, shape));
  known.set(key, geometry);
  return geometry;
}

function measure(size: number, shape: BadgeShape): BadgeGeometry {
  const nearest = Object.keys(SIZES).reduce((best, row) =>
    Math.abs(+row - size) < Math.abs(+best - size) ? row : best,
  );
  const { badge, inset, radius, phoneHeight } = SIZES[+nearest]!;
  const width = shape === "typing" ? Math.round(badge * TYPING_WIDTH) : badge;
  const height = shape === "phone" ? phoneHeight : badge;
  const gap = radius - badge / 2;
  const [right, bottom] = [inset - badge / 2, inset - height / 2];
  const hole = {
    left: size - right - width - gap,
    right: size - right + gap,
    top: size - bottom - height - gap,
    bottom: size - bottom + gap,
    corner: shape === "phone" ? radius / 2 : radius,
  };
  return { width, height, right, bottom, clipPath: `path(evenodd, "M0 0H${size}V${size}H0Z ${roundedBox(hole)}")` };
}

function roundedBox(box: { left: number; right: number; top: number; bottom: number; corner: number }): string {
  const { left, right, top, bottom, corner: r } = box;
  const to = (x: number, y: number) => `A${r} ${r} 0 0 1 ${x} ${y}`;
  return [
    `M${left + r} ${top}H${right - r}${to(right, top + r)}`,
    `V${bottom - r}${to(right - r, bottom)}`,
    `H${left + r}${to(left, bottom - r)}`,
    `V${top + r}${to(left + r, top)}Z`,
  ].join("");
}
