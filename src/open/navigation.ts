import { openContextMenuBelow } from "@/uikit/menus/openContextMenu";
import { menu } from "@/uikit/menus/opener";
import { modal } from "@/uikit/modals/opener";
import { sheet } from "@/uikit/sheets/opener";

export const openChannelCreate = modal(() => import("@/features/navigation/dialogs/ChannelCreateModal"));
export const openCategoryCreate = modal(() => import("@/features/navigation/dialogs/CreateCategoryModal"));
export const openGuildNotificationSettings = modal(
  () => import("@/features/navigation/dialogs/GuildNotificationSettingsModal"),
);
export const openGuildPrivacySettings = modal(() => import("@/features/navigation/dialogs/GuildPrivacySettingsModal"));
export const openVoiceLobby = sheet(() => import("@/features/navigation/lobby/VoiceLobbyBottomSheet"));

/** Opens below the community's header. On phones, it is the community's only menu. */
export const openGuildHeaderMenu = menu(() => import("@/app/menus/guild/GuildHeaderMenu"), openContextMenuBelow);
export const openChannelListMenu = menu(() => import("@/app/menus/guild/ChannelListContextMenu"));
export const openCategoryMenu = menu(() => import("@/app/menus/guild/CategoryContextMenu"));
export const openFavoriteMenu = menu(() => import("@/app/menus/FavoriteChannelContextMenu"));
export const openFavoritesGuildMenu = menu(
  () => import("@/features/navigation/favorites/menus/FavoritesGuildContextMenu"),
);
