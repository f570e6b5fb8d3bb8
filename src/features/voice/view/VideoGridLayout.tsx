import { VoiceParticipantTile } from "../tile/VoiceParticipantTile";
import { useElementSize } from "../useElementSize";
import styles from "./VideoGridLayout.module.css";
import { getTrackKey, type TrackReference } from "./VoiceCallLayoutModel";
import { chooseVideoGrid, GRID_GAP } from "./videoGrid";

/** Fills its parent with an even grid of 16:9 tiles. */
export function VideoGridLayout({ tracks }: { tracks: readonly TrackReference[] }) {
  const [ref, { width, height }] = useElementSize<HTMLDivElement>();
  const { tileWidth, tileHeight, cols } = chooseVideoGrid(width, height, tracks.length);
  return (
    <div ref={ref} className={styles.container}>
      <div
        className={styles.grid}
        style={{ gap: GRID_GAP, gridTemplateColumns: `repeat(${cols}, ${tileWidth}px)`, gridAutoRows: tileHeight }}
      >
        {tracks.map((track) => (
          <VoiceParticipantTile key={getTrackKey(track)} {...track} />
        ))}
      </div>
    </div>
  );
}
