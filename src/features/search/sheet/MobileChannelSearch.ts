import { action, observable, observableRef } from "mobx";
import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { MessageSearch } from "@/stores/search/MessageSearch";
import type { SearchScope, SearchSortMode } from "@/stores/search/searchParams";
import { SORT_PARAMS } from "@/stores/search/searchParams";

export interface SearchFilters {
  has: string[];
  authorId: Id[];
  sortMode: SearchSortMode;
  scope: SearchScope;
}

/** The text and filters of the phone's search sheet, and the search that they last started. */
export class MobileChannelSearch {
  @observable accessor text = "";
  @observableRef accessor filters: SearchFilters = { has: [], authorId: [], sortMode: "newest", scope: "current" };
  @observableRef accessor search: MessageSearch | null = null;

  constructor(readonly channel: ChannelRecord) {}

  get canSubmit(): boolean {
    return this.text.trim() !== "" || this.filters.has.length + this.filters.authorId.length > 0;
  }

  @action setText(text: string): void {
    this.text = text;
  }

  /** After the first search, every change searches again. */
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
    this.search?.dispose();
    this.search = this.canSubmit ? new MessageSearch(this.channel, params) : null;
  }

  @action reset(): void {
    this.text = "";
    this.setFilters({ has: [], authorId: [] });
  }
}
