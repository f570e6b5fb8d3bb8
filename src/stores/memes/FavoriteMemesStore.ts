import { action, observable, observableRef } from "mobx";
import type { Id } from "@/core/wire/common";
import type { FavoriteMeme } from "@/core/wire/expressions";

/** The user's saved media, which the API calls memes. The gateway delivers the list and keeps it current. */
export const FavoriteMemesStore = new (class FavoriteMemesStore {
  @observableRef accessor memes: readonly FavoriteMeme[] = [];
  @observable accessor fetched = false;

  /** Finds saved media by the GIF service's id if there is one, otherwise by the hash of the content. */
  findSavedMeme({ tenorId, contentHash }: { tenorId?: string | null; contentHash?: string | null }) {
    if (tenorId) return this.memes.find((meme) => meme.tenor_id === tenorId);
    return contentHash ? this.memes.find((meme) => meme.content_hash === contentHash) : undefined;
  }

  @action loadFavoriteMemes(memes: readonly FavoriteMeme[]): void {
    this.memes = memes;
    this.fetched = true;
  }

  @action createMeme(meme: FavoriteMeme): void {
    this.memes = [meme, ...this.memes.filter(({ id }) => id !== meme.id)];
  }

  @action updateMeme(meme: FavoriteMeme): void {
    this.memes = this.memes.map((known) => (known.id === meme.id ? meme : known));
  }

  @action deleteMeme(memeId: Id): void {
    this.memes = this.memes.filter(({ id }) => id !== memeId);
  }

  @action reset(): void {
    this.memes = [];
    this.fetched = false;
  }
})();
