import { t } from "@lingui/core/macro";
import { BellSlashIcon } from "@phosphor-icons/react/dist/csr/BellSlash";
import { EyeSlashIcon } from "@phosphor-icons/react/dist/csr/EyeSlash";
import { observer } from "mobx-react-lite";
import { FAVORITES_GUILD_ID } from "@/core/api/constants";
import { saveGuildSettings } from "@/stores/notifications/guildSettingsActions";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { useIsMenuSheet } from "@/uikit/menus/MenuContext";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { openHideFavoritesModal } from "../openers";

export const FavoritesGuildContextMenu = observer(function FavoritesGuildContextMenu() {
  const { muted } = UserGuildSettingsStore.getSettings(FAVORITES_GUILD_ID);
  const [mute, unmute] = useIsMenuSheet()
    ? [t`Mute Favorites`, t`Unmute Favorites`]
    : [t`Mute Community`, t`Unmute Community`];
  return (
    <>
      <MenuGroup>
        <MenuItem
          icon={<BellSlashIcon weight="fill" />}
          onClick={() => saveGuildSettings(FAVORITES_GUILD_ID, { muted: !muted })}
        >
          {muted ? unmute : mute}
        </MenuItem>
      </MenuGroup>
      <MenuGroup>
        <MenuItem danger icon={<EyeSlashIcon weight="fill" />} onClick={() => openHideFavoritesModal()}>
          {t`Hide Favorites`}
        </MenuItem>
      </MenuGroup>
    </>
  );
});
