import { t } from "@lingui/core/macro";
import { PencilSimpleIcon } from "@phosphor-icons/react/dist/csr/PencilSimple";
import { TrashIcon } from "@phosphor-icons/react/dist/csr/Trash";
import { observer } from "mobx-react-lite";
import type { MouseEvent } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { FavoriteMeme } from "@/core/wire/expressions";
import { MemesPickerStore } from "@/stores/memes/MemesPickerStore";
import { menu } from "@/uikit/menus/opener";
import { useMenuTrigger } from "@/uikit/menus/useMenuTrigger";
import { ComponentDispatch } from "@/uikit/util/ComponentDispatch";
import { Tile } from "../masonry/Tile";
import { TileAction } from "../masonry/TileAction";
import { GifBadge } from "../picker/GifBadge";
import { MemePreview } from "./MemePreview";
import { confirmDeleteMeme, openEditFavoriteMeme } from "./memeDialogs";

const openMemeMenu = menu(() => import("./MemeMenu"));

interface MemeTileProps {
  meme: FavoriteMeme;
  isActive: boolean;
  onClose: () => void;
}

/** A tile with saved media. A click sends the media, and a Shift-click inserts its link into the composer. */
export const MemeTile = observer(function MemeTile({ meme, isActive, onClose }: MemeTileProps) {
  const { isPressed: _, ...trigger } = useMenuTrigger((event) => openMemeMenu(event, { meme }));

  function select({ shiftKey }: MouseEvent) {
    MemesPickerStore.track(meme);
    ComponentDispatch.dispatch("FAVORITE_MEME_SELECT", { meme, autoSend: !shiftKey });
    if (!shiftKey) onClose();
  }

  const actions = !MobileLayoutStore.enabled && (
    <>
      <TileAction
        isActive={isActive}
        tooltip={t`Edit media`}
        aria-label={t`Edit Saved Media`}
        onClick={() => void openEditFavoriteMeme({ meme })}
      >
        <PencilSimpleIcon size={18} />
      </TileAction>
      <TileAction
        danger
        isActive={isActive}
        tooltip={t`Delete media`}
        aria-label={t`Delete Saved Media`}
        onClick={() => void confirmDeleteMeme(meme)}
      >
        <TrashIcon size={18} />
      </TileAction>
    </>
  );
  return (
    <Tile {...trigger} isActive={isActive} aria-label={meme.name} actions={actions} onClick={select}>
      <MemePreview meme={meme} />
      {meme.is_gifv && <GifBadge />}
    </Tile>
  );
});
