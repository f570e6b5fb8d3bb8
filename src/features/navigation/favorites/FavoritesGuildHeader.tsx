import { t } from "@lingui/core/macro";
import { StarIcon } from "@phosphor-icons/react/dist/csr/Star";
import { observer } from "mobx-react-lite";
import { openFavoritesGuildMenu } from "@/open/navigation";
import { MenuHeader } from "../header/MenuHeader";
import { openFavoritesHeaderMenu } from "./openers";

export const FavoritesGuildHeader = observer(function FavoritesGuildHeader() {
  return (
    <MenuHeader
      title={t`Favorites`}
      badge={<StarIcon size={18} weight="fill" aria-hidden="true" />}
      onMenu={(event) => openFavoritesHeaderMenu(event)}
      onContextMenu={(event) => openFavoritesGuildMenu(event)}
    />
  );
});
