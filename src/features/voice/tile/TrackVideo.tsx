import type { Track } from "livekit-client";
import { useEffect, useRef } from "react";
import { classes } from "@/uikit/styles/classes";
import styles from "./Tile.module.css";

interface TrackVideoProps {
  track: Track;
  isMirrored: boolean;
  /** Called when the first picture shows, which may be seconds after the track was received. */
  onPicture: () => void;
}

export function TrackVideo({ track, isMirrored, onPicture }: TrackVideoProps) {
  const ref = useRef<HTMLVideoElement>(null);
  useEffect(() => {
    const video = track.attach(ref.current!);
    return () => void track.detach(video);
  }, [track]);
  return (
    <video
      ref={ref}
      className={classes(styles.video, isMirrored && styles.mirrored)}
      autoPlay
      muted
      playsInline
      onLoadedData={onPicture}
    />
  );
}
