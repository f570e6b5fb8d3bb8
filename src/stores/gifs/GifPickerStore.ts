import { action, observable, observableRef, runInAction } from "mobx";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { Logger } from "@/core/util/Logger";
import type { FeaturedGifs, Gif } from "@/core/wire/expressions";
import { fetchFeaturedGifs, fetchGifSuggestions, fetchTrendingGifs, searchGifs } from "./gifRequests";

const log = new Logger("GifPicker");
const SEARCH_DELAY = 400;
const SUGGEST_DELAY = 300;
const MAX_TERM_LENGTH = 100;

/** The featured GIFs by API endpoint, fetched once per page load. */
const featuredByInstance = new Map<string, FeaturedGifs>();

/** The state of one open GIF picker. Every change of view or search term aborts the previous requests. */
export class GifPickerStore {
  @observable accessor view: "featured" | "trending" | "search" = "featured";
  @observable accessor status: "loading" | "loaded" | "failed" = "loading";
  @observable accessor searchTerm = "";
  @observableRef accessor featured = featuredByInstance.get(RuntimeConfigStore.apiEndpoint);
  /** Earlier results stay until the next search has answered. */
  @observableRef accessor gifs: readonly Gif[] = [];
  @observableRef accessor suggestions: readonly string[] = [];
  private requests = new AbortController();
  private searchTimer?: ReturnType<typeof setTimeout>;
  private suggestTimer?: ReturnType<typeof setTimeout>;

  @action goTo(view: "featured" | "trending"): void {
    this.cancel();
    this.view = view;
    this.searchTerm = "";
    this.gifs = [];
    this.suggestions = [];
    void this.load();
  }

  @action setSearchTerm(text: string): void {
    const term = text.slice(0, MAX_TERM_LENGTH);
    if (!term.trim()) {
      this.goTo("featured");
      return;
    }
    this.cancel();
    this.view = "search";
    this.searchTerm = term;
    this.status = "loading";
    this.searchTimer = setTimeout(() => void this.load(), SEARCH_DELAY);
    this.suggestTimer = setTimeout(() => void this.suggest(), SUGGEST_DELAY);
  }

  /** Fetches what the view shows, without waiting for a pause in typing. */
  async load(): Promise<void> {
    clearTimeout(this.searchTimer);
    const { signal } = this.requests;
    const isKnown = this.view === "featured" && this.featured !== undefined;
    this.apply(signal, { status: isKnown ? "loaded" : "loading" });
    if (isKnown) return;
    try {
      this.apply(signal, { ...(await this.fetchView(signal)), status: "loaded" });
    } catch (error) {
      if (!signal.aborted) log.error(`Failed to load the ${this.view} GIFs:`, error);
      this.apply(signal, { status: "failed", gifs: [] });
    }
  }

  cancel(): void {
    clearTimeout(this.searchTimer);
    clearTimeout(this.suggestTimer);
    this.requests.abort();
    this.requests = new AbortController();
  }

  private async fetchView(signal: AbortSignal): Promise<Partial<GifPickerStore>> {
    if (this.view === "search") return { gifs: await searchGifs(this.searchTerm.trim(), signal) };
    if (this.view === "trending") return { gifs: await fetchTrendingGifs(signal) };
    const featured = await fetchFeaturedGifs(signal);
    featuredByInstance.set(RuntimeConfigStore.apiEndpoint, featured);
    return { featured };
  }

  private async suggest(): Promise<void> {
    const { signal } = this.requests;
    try {
      this.apply(signal, { suggestions: await fetchGifSuggestions(this.searchTerm.trim(), signal) });
    } catch (error) {
      if (!signal.aborted) log.error("Failed to get suggestions:", error);
      this.apply(signal, { suggestions: [] });
    }
  }

  private apply(signal: AbortSignal, changes: Partial<GifPickerStore>): void {
    if (!signal.aborted) runInAction(() => Object.assign(this, changes));
  }
}
