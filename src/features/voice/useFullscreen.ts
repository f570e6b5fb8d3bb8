import { useEffect, useState } from "react";
import { Logger } from "@/core/util/Logger";

/** The element that fills the screen, if any. */
export function useFullscreenElement(): Element | null {
  const [element, setElement] = useState(document.fullscreenElement ?? null);
  useEffect(() => {
    const follow = () => setElement(document.fullscreenElement);
    document.addEventListener("fullscreenchange", follow);
    return () => document.removeEventListener("fullscreenchange", follow);
  }, []);
  return element;
}

/** Null leaves fullscreen. If the browser refuses, things stay as they are. */
export async function setFullscreenElement(element: Element | null): Promise<void> {
  if (element === (document.fullscreenElement ?? null)) return;
  try {
    await (element ? element.requestFullscreen() : document.exitFullscreen());
  } catch (error) {
    new Logger("Fullscreen").debug("The browser refused", error);
  }
}
