export interface VideoGridMetrics {
  tileWidth: number;
  tileHeight: number;
  cols: number;
  rows: number;
}

export const GRID_GAP = 12;
const RATIO = 16 / 9;

function gridTileSize(width: number, height: number, cols: number, rows: number): VideoGridMetrics {
  const byWidth = (width - GRID_GAP * (cols - 1)) / cols;
  const byHeight = ((height - GRID_GAP * (rows - 1)) / rows) * RATIO;
  const tileWidth = Math.max(0, Math.min(byWidth, byHeight));
  return { tileWidth, tileHeight: tileWidth / RATIO, cols, rows };
}

/** Returns the grid in which `count` tiles of 16:9 are largest. Among equals, the one with fewer columns. */
export function chooseVideoGrid(width: number, height: number, count: number): VideoGridMetrics {
  let best: VideoGridMetrics = { tileWidth: 0, tileHeight: 0, cols: 1, rows: 1 };
  for (let cols = 1; cols <= count; cols++) {
    const grid = gridTileSize(width, height, cols, Math.ceil(count / cols));
    if (grid.tileWidth > best.tileWidth) best = grid;
  }
  return best;
}
