import { t } from "@lingui/core/macro";
import { StarIcon } from "@phosphor-icons/react/dist/csr/Star";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import type { Gif } from "@/core/wire/expressions";
import { FavoriteMemesStore } from "@/stores/memes/FavoriteMemesStore";
import { getEmbedMediaTitle } from "@/stores/memes/mediaTitles";
import { addFavoriteMemeFromUrl } from "@/stores/memes/memeActions";
import { toastFailure } from "@/uikit/forms/toastFailure";
import { Spinner } from "@/uikit/indicators/Spinner";
import { TileAction } from "../masonry/TileAction";
import { removeMeme } from "../memes/memeDialogs";

export const GifFavoriteButton = observer(function GifFavoriteButton({
  gif,
  isActive,
}: {
  gif: Gif;
  isActive: boolean;
}) {
  const [isBusy, setIsBusy] = useState(false);
  const saved = FavoriteMemesStore.findSavedMeme({ tenorId: gif.id });
  const name = saved ? t`Remove from Saved Media` : t`Add to Saved Media`;

  async function toggle() {
    if (isBusy) return;
    setIsBusy(true);
    const title = getEmbedMediaTitle({ url: gif.url }, gif).slice(0, 100);
    const request = saved
      ? removeMeme(saved, { name: title })
      : addFavoriteMemeFromUrl({ url: gif.proxy_src || gif.src, name: title, tenor_id: gif.id });
    await request.catch(toastFailure);
    setIsBusy(false);
  }

  return (
    <TileAction
      isActive={isActive}
      tooltip={isBusy ? t`Updating saved media…` : name}
      aria-label={name}
      aria-pressed={saved !== undefined}
      aria-busy={isBusy}
      aria-disabled={isBusy}
      onClick={() => void toggle()}
    >
      {isBusy ? <Spinner size="small" /> : <StarIcon size={18} weight={saved ? "fill" : "regular"} />}
    </TileAction>
  );
});
