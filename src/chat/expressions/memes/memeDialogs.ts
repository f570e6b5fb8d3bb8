import { t } from "@lingui/core/macro";
import type { FavoriteMeme } from "@/core/wire/expressions";
import { FavoriteMemesStore } from "@/stores/memes/FavoriteMemesStore";
import { deleteFavoriteMeme } from "@/stores/memes/memeActions";
import { UserStore } from "@/stores/users/UserStore";
import { openConfirm } from "@/uikit/modals/dialogs";
import { modal } from "@/uikit/modals/opener";

export const openEditFavoriteMeme = modal(() => import("./EditFavoriteMemeModal"));

export const confirmDeleteMeme = ({ id, name }: FavoriteMeme) =>
  openConfirm({
    title: t`Delete Saved Media`,
    description: t`Are you sure you want to delete "${name}"? This action cannot be undone.`,
    primaryText: t`Delete`,
    onPrimary: () => deleteFavoriteMeme(id),
  });

/**
 * Returns whether the user has more saved media than allowed, which can happen when their premium subscription ends.
 * Nothing can be added then.
 */
const hasTooMany = () => FavoriteMemesStore.memes.length > (UserStore.currentUser?.isPremium() ? 500 : 50);

/** Removes saved media. Asks first if saving it again would fail, or lose a changed name, a description or tags. */
export async function removeMeme(meme: FavoriteMeme, proposed: { name: string; alt?: string }): Promise<void> {
  const isAsProposed = meme.name === proposed.name && (meme.alt_text ?? "") === (proposed.alt ?? "");
  await (isAsProposed && meme.tags.length === 0 && !hasTooMany()
    ? deleteFavoriteMeme(meme.id)
    : confirmDeleteMeme(meme));
}
