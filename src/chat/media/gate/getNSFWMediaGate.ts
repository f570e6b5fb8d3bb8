import { RestrictionReason } from "@/core/api/constants";
import { DeveloperOptionsStore } from "@/core/settings/DeveloperOptionsStore";
import { NSFWGateStore } from "@/stores/channels/NSFWGateStore";
import type { MediaItem } from "../MediaItem";

/** Why the media is withheld, in whichever channel it stands, or null. Consent is asked for by the channel alone. */
export function getNSFWMediaGate({ nsfw }: Pick<MediaItem, "nsfw">): RestrictionReason | null {
  const mock = DeveloperOptionsStore.mockNSFWMediaGateReason;
  if (mock !== "none")
    return mock === "geo_restricted" ? RestrictionReason.GEO_RESTRICTED : RestrictionReason.AGE_RESTRICTED;
  return nsfw ? NSFWGateStore.restriction : null;
}
