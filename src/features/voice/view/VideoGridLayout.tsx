import type { CSSProperties } from "react";
import { VoiceParticipantTile } from "../tile/VoiceParticipantTile";
import { useElementSize } from "../useElementSize";
import styles from "./VideoGridLayout.module.css";
import { getTrackKey, type TrackReference } from "./VoiceCallLayoutModel";
import { chooseVideoGrid, GRID_GAP } from "./videoGrid";

/** Fills its parent with an even grid of 16:9 tiles. An incomplete last row is centred. */
export function VideoGridLayout({ tracks }: { tracks: readonly TrackReference[] }) {
  const [ref, { width, height }] = useElementSize<HTMLDivElement>();
  const { tileWidth, cols } = chooseVideoGrid(width, height, tracks.length);
  // With whole pixels, rounding never moves a tile to the next row.
  const tile = Math.floor(tileWidth);
  const rowWidth = cols * (tile + GRID_GAP) - GRID_GAP;
  return (
    <div ref={ref} className={styles.container}>
      <div
        className={styles.grid}
        style={{ gap: GRID_GAP, width: rowWidth, "--tile-width": `${tile}px` } as CSSProperties}
      >
        {tracks.map((track) => (
          <VoiceParticipantTile key={getTrackKey(track)} {...track} />
        ))}
      </div>
    </div>
  );
}
