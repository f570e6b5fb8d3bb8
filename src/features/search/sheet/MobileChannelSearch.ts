import { action, observableRef } from "mobx";
import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { type ChannelSearchContext, ChannelSearchStore } from "@/stores/search/ChannelSearchStore";
import { MessageSearch } from "@/stores/search/MessageSearch";
import type { SearchScope, SearchSortMode } from "@/stores/search/searchParams";
import { SORT_PARAMS } from "@/stores/search/searchParams";

export interface SearchFilters {
  has: string[];
  authorId: Id[];
  sortMode: SearchSortMode;
  scope: SearchScope;
}

const forms = new WeakMap<ChannelSearchContext, MobileChannelSearch>();

/** The text and filters of the phone's search sheet, and the search that they last started. */
export class MobileChannelSearch {
  @observableRef accessor filters: SearchFilters = { has: [], authorId: [], sortMode: "newest", scope: "current" };

  private constructor(
    public channel: ChannelRecord,
    private readonly context: ChannelSearchContext,
  ) {}

  /** Returns the channel's form. It lives as long as the search context, so results stay after a jump to a message. */
  static of(channel: ChannelRecord): MobileChannelSearch {
    const context = ChannelSearchStore.getContext(channel);
    const form = forms.get(context) ?? new MobileChannelSearch(channel, context);
    forms.set(context, form);
    form.channel = channel;
    return form;
  }

  get text(): string {
    return this.context.searchQuery;
  }

  get search(): MessageSearch | null {
    return this.context.search;
  }

  get canSubmit(): boolean {
    return this.text.trim() !== "" || this.filters.has.length + this.filters.authorId.length > 0;
  }

  setText(text: string): void {
    this.context.setSearchInput(text);
  }

  /** Changes filters. After the first search, every change starts a new one. */
  @action setFilters(changes: Partial<SearchFilters>): void {
    this.filters = { ...this.filters, ...changes };
    if (this.search) this.submit();
  }

  toggle(name: "has" | "authorId", value: string): void {
    const values = this.filters[name];
    this.setFilters({ [name]: values.includes(value) ? values.filter((one) => one !== value) : [...values, value] });
  }

  @action submit(): void {
    const { has, authorId, sortMode, scope } = this.filters;
    const params = {
      ...SORT_PARAMS[sortMode],
      scope,
      content: this.text.trim() || undefined,
      has: has.length > 0 ? has : undefined,
      authorId: authorId.length > 0 ? authorId : undefined,
    };
    if (this.canSubmit) this.context.setActiveSearch(new MessageSearch(this.channel, params));
    else this.context.closeSearch();
  }

  @action reset(): void {
    this.setText("");
    this.setFilters({ has: [], authorId: [] });
  }
}
