import type { MouseEventHandler } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { openMediaMenu } from "@/open/media";
import type { MediaProps } from "../MediaItem";

/** Returns a handler that opens the media's menu. In previews and on phones, the message's own menu opens instead. */
export const getMediaMenuHandler =
  ({ item, message, isPreview }: MediaProps): MouseEventHandler =>
  (event) => {
    if (!isPreview && !MobileLayoutStore.enabled) void openMediaMenu(event, { item, message });
  };
