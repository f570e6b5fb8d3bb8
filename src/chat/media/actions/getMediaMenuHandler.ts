import type { MouseEventHandler } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { openMediaMenu } from "@/open/media";
import type { MediaProps } from "../MediaItem";

/** In a preview, and for a long press on a phone, the menu is left to the message around the media. */
export const getMediaMenuHandler =
  ({ item, message, isPreview }: MediaProps): MouseEventHandler =>
  (event) => {
    if (!isPreview && !MobileLayoutStore.enabled) void openMediaMenu(event, { item, message });
  };
