/*
 * Chooses how to draw the media of one embed: audio as a card, a video site's video in its own
 * player, and the rest in `MediaView`.
 */
import { observer } from "mobx-react-lite";
import type { Embed } from "@/core/wire/messages";
import { getNSFWMediaGate } from "../gate/getNSFWMediaGate";
import type { MediaProps } from "../MediaItem";
import { getDisplaySize } from "../mediaSize";
import { MediaCard } from "../views/MediaCard";
import { MediaView } from "../views/MediaView";
import { EmbedVideoSite } from "./EmbedVideoSite";
import { getEmbedItem, isVideoSiteEmbed } from "./embeds";

interface EmbedMediaViewProps extends Omit<MediaProps, "item"> {
  embed: Embed;
  index: number;
}

/** The picture, video or audio of an embed. */
export const EmbedMediaView = observer(function EmbedMediaView({ embed, index, ...props }: EmbedMediaViewProps) {
  const item = getEmbedItem(embed, index);
  if (!item) return null;
  if (item.type === "audio") return <MediaCard item={item} {...props} />;
  // A gated video goes on to `MediaView`, because `EmbedVideoSite` doesn't check the gate itself
  // and would offer to play it.
  if (item.type === "video" && isVideoSiteEmbed(embed) && !getNSFWMediaGate(item))
    return <EmbedVideoSite embed={embed} />;
  return <MediaView item={item} size={getDisplaySize(item, props.message)} {...props} />;
});
