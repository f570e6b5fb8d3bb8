import { PendingStickerStore } from "@/stores/expressions/PendingStickerStore";
import { FavoriteMemesStore } from "@/stores/memes/FavoriteMemesStore";
import type { Subject } from "../Subject";

export const expressions: Subject = {
  accountStores: [FavoriteMemesStore, PendingStickerStore],
  events: {
    READY: [(data) => FavoriteMemesStore.loadFavoriteMemes(data.favorite_memes)],
    FAVORITE_MEME_CREATE: [(data) => FavoriteMemesStore.createMeme(data)],
    FAVORITE_MEME_UPDATE: [(data) => FavoriteMemesStore.updateMeme(data)],
    FAVORITE_MEME_DELETE: [({ id }) => FavoriteMemesStore.deleteMeme(id)],
  },
};
