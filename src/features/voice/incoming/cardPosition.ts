import { AppStorage } from "@/core/storage/AppStorage";
import { clamp } from "@/core/util/clamp";

export interface Point {
  x: number;
  y: number;
}
interface Size {
  width: number;
  height: number;
}

const STORAGE_KEY = "incoming_call_overlay_position";
const CARD = { width: 320, height: 240 };
const CASCADE = 12;

export const clampCard = ({ x, y }: Point, { width, height }: Size): Point => ({
  x: clamp(x, 0, Math.max(0, width - CARD.width)),
  y: clamp(y, 0, Math.max(0, height - CARD.height)),
});

/** Returns the position of a card: the stored one or the middle. Each further card is shifted by `CASCADE` pixels. */
export function placeCard(stored: Point | null, index: number, size: Size): Point {
  const { x, y } = clampCard(stored ?? { x: (size.width - CARD.width) / 2, y: (size.height - CARD.height) / 2 }, size);
  return clampCard({ x: x + index * CASCADE, y: y + index * CASCADE }, size);
}

export function readCardPosition(): Point | null {
  const stored = AppStorage.getJSON<Point>(STORAGE_KEY);
  return Number.isFinite(stored?.x) && Number.isFinite(stored?.y) ? stored : null;
}

export const storeCardPosition = (position: Point) => AppStorage.setJSON(STORAGE_KEY, position);
