import type { CSSProperties } from "react";
import { VoiceParticipantTile } from "../tile/VoiceParticipantTile";
import { useElementSize } from "../useElementSize";
import styles from "./VideoGridLayout.module.css";
import { getTrackKey, type TrackReference } from "./VoiceCallLayoutModel";
import { chooseVideoGrid, GRID_GAP } from "./videoGrid";

/** Fills its parent with an even grid of 16:9 tiles. An incomplete last row is centred. */
export function VideoGridLayout({ tracks }: { tracks: readonly TrackReference[] }) {
  const [ref, { width, height }] = useElementSize<HTMLDivElement>();
  const { tileWidth, tileHeight, cols } = chooseVideoGrid(width, height, tracks.length);
  return (
    <div ref={ref} className={styles.container}>
      <div
        className={styles.grid}
        style={
          {
            gap: GRID_GAP,
            // One pixel more, so that rounding never moves a tile to the next row.
            width: cols * (tileWidth + GRID_GAP) - GRID_GAP + 1,
            "--tile-width": `${tileWidth}px`,
            "--tile-height": `${tileHeight}px`,
          } as CSSProperties
        }
      >
        {tracks.map((track) => (
          <VoiceParticipantTile key={getTrackKey(track)} {...track} />
        ))}
      </div>
    </div>
  );
}
