/*
 * Draws a star that is filled while the item is saved, and leaves the click to `toggleFavorite`.
 */
import { t } from "@lingui/core/macro";
import { StarIcon } from "@phosphor-icons/react/dist/csr/Star";
import { observer } from "mobx-react-lite";
import type { MediaProps } from "../MediaItem";
import { MediaButton } from "./MediaButton";
import { canFavorite, isFavorited, toggleFavorite } from "./savedMedia";

export const FavoriteButton = observer(function FavoriteButton({ item, message }: MediaProps) {
  // The star goes as soon as `canFavorite` is false, even for a saved item. The menu keeps its
  // entry in that case.
  if (!canFavorite(item)) return null;
  const isOn = isFavorited(item);
  return (
    <MediaButton
      name={isOn ? t`Remove from Saved Media` : t`Add to Saved Media`}
      data-on={isOn || undefined}
      onClick={() => toggleFavorite(item, message)}
    >
      <StarIcon size={18} weight={isOn ? "fill" : "regular"} />
    </MediaButton>
  );
});
