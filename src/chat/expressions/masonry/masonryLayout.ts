import { clamp } from "@/core/util/clamp";

const MASONRY_GUTTER = 8;
const DESIRED_TILE_WIDTH = 200;
const MAX_COLUMNS = 8;
/** The limits of height divided by width. The sizes come from a server, and a very flat or tall tile can't be used. */
const [MIN_RATIO, MAX_RATIO] = [0.25, 3];

export interface TileBox {
  column: number;
  start: number;
  top: number;
  width: number;
  height: number;
}

export const getMasonryColumnCount = (width: number, minColumns = 1): number =>
  Math.max(
    minColumns,
    Math.min(MAX_COLUMNS, Math.floor((width + MASONRY_GUTTER) / (DESIRED_TILE_WIDTH + MASONRY_GUTTER))),
  );

/** Puts each tile into the shortest column, the first among equals. A tile without a size is square. */
export function layOutMasonry(
  sizes: readonly { width?: number | null; height?: number | null }[],
  fullWidth: number,
  columns: number,
): { boxes: TileBox[]; height: number } {
  const width = (fullWidth - MASONRY_GUTTER * (columns - 1)) / columns;
  const tops = new Array<number>(columns).fill(0);
  const boxes = sizes.map((size) => {
    const ratio = size.width && size.height ? clamp(size.height / size.width, MIN_RATIO, MAX_RATIO) : 1;
    const top = Math.min(...tops);
    const column = tops.indexOf(top);
    const height = Math.round(width * ratio);
    tops[column] = top + height + MASONRY_GUTTER;
    return { column, start: column * (width + MASONRY_GUTTER), top, width, height };
  });
  return { boxes, height: Math.max(0, Math.max(...tops) - MASONRY_GUTTER) };
}

/** Returns the index of the next tile in the column or of the nearest one beside it, or `index` at an edge. */
export function findNeighbour(boxes: readonly TileBox[], index: number, across: number, down: number): number {
  const from = boxes[index]!;
  const middle = ({ top, height }: TileBox) => top + height / 2;
  let [best, bestDistance] = [index, Number.POSITIVE_INFINITY];
  for (const [other, box] of boxes.entries()) {
    if (box.column !== from.column + across || (down !== 0 && Math.sign(box.top - from.top) !== down)) continue;
    const distance = Math.abs(middle(box) - middle(from));
    if (distance < bestDistance) [best, bestDistance] = [other, distance];
  }
  return best;
}
