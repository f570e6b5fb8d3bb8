import { RestrictionReason } from "@/core/api/constants";
import { DeveloperOptionsStore } from "@/core/settings/DeveloperOptionsStore";
import { NSFWGateStore } from "@/stores/channels/NSFWGateStore";
import type { MediaItem } from "../MediaItem";

/** Returns why the media is hidden from the user, or null if it isn't. Unlike a channel, it never asks for consent. */
export function getNSFWMediaGate({ nsfw }: Pick<MediaItem, "nsfw">): RestrictionReason | null {
  const mock = DeveloperOptionsStore.mockNSFWMediaGateReason;
  if (mock !== "none")
    return mock === "geo_restricted" ? RestrictionReason.GEO_RESTRICTED : RestrictionReason.AGE_RESTRICTED;
  return nsfw ? NSFWGateStore.restriction : null;
}
