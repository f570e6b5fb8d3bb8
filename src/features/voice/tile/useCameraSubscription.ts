import { type RefObject, useEffect } from "react";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";

/** Receives somebody's camera while their tile is in sight. */
export function useCameraSubscription(tile: RefObject<HTMLElement | null>, identity: string, isWanted: boolean): void {
  const { room } = MediaEngineFacade;
  // biome-ignore lint/correctness/useExhaustiveDependencies: each connection has a room of its own
  useEffect(() => {
    if (!room || !isWanted || !tile.current) return;
    let release: (() => void) | undefined;
    const visibility = new IntersectionObserver((entries) => {
      release?.();
      release = entries.at(-1)?.isIntersecting ? room.subscriptions.subscribeToVideo(identity) : undefined;
    });
    visibility.observe(tile.current);
    return () => {
      visibility.disconnect();
      release?.();
    };
  }, [room, tile, identity, isWanted]);
}
