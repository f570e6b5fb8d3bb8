import { reaction } from "mobx";
import { type RefObject, useEffect } from "react";
import { WindowStore } from "@/core/window/WindowStore";
import { GiftStore } from "@/stores/gifts/GiftStore";

const INTERVAL_MS = 30_000;

/** The platform doesn't tell the giver when a gift is claimed, so its card asks for as long as somebody looks at it. */
export function useGiftNews(code: string, card: RefObject<Element | null>, isAwaited: boolean): void {
  useEffect(() => {
    if (!isAwaited || !card.current) return;
    let isInView = false;
    const ask = () => {
      if (isInView && WindowStore.isWatched) GiftStore.gifts.refresh(code);
    };
    const watcher = new IntersectionObserver((entries) => {
      isInView = entries.at(-1)!.isIntersecting;
      ask();
    });
    watcher.observe(card.current);
    const timer = setInterval(ask, INTERVAL_MS);
    const stopFollowing = reaction(() => WindowStore.isWatched, ask);
    return () => {
      watcher.disconnect();
      clearInterval(timer);
      stopFollowing();
    };
  }, [code, card, isAwaited]);
}
