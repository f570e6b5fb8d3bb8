import { action, observable, observableRef, runInAction } from "mobx";
import { Endpoints } from "@/core/api/Endpoints";
import { FetchedList } from "@/core/http/FetchedList";
import { HttpClient } from "@/core/http/HttpClient";
import type { DiscoveryGuild } from "@/core/wire/invites";
import { count, flag, id, listOf, nullable, shape, string, text } from "@/core/wire/normalize/fields";

const PAGE_SIZE = 24;

export type DiscoverySort = "trending" | "member_count" | "created_at" | "relevance";

interface DiscoveryCategory {
  id: string;
  label: string;
  description: string;
  count: number;
}

const normalizeDiscoveryPage = shape<{ guilds: DiscoveryGuild[]; total: number; taxonomy: DiscoveryCategory[] }>({
  guilds: listOf(
    shape<DiscoveryGuild>({
      id,
      name: text,
      icon: nullable(string),
      banner: nullable(string),
      splash: nullable(string),
      vanity_url_code: nullable(string),
      is_member: flag,
      member_count: count,
      presence_count: count,
    }),
  ),
  total: count,
  taxonomy: listOf(shape<DiscoveryCategory>({ id: string, label: text, description: text, count })),
});

/** The state of one visit to the discovery page: the filter, the categories and the results. */
export class DiscoverySearch {
  @observableRef accessor filter = { query: "", category: "all", sort: "trending" as DiscoverySort };
  @observableRef accessor categories: readonly DiscoveryCategory[] = [];
  @observable accessor total = 0;
  // `total`, not a page's length, says whether there are more results. With a page size of 1, any page counts as full.
  readonly list = new FetchedList<DiscoveryGuild>((page) => this.fetchPage(page), { pageSize: 1 });

  /** Starts a new search. Late answers to earlier searches are ignored. */
  @action search(changes: Partial<DiscoverySearch["filter"]>): void {
    this.filter = { ...this.filter, ...changes };
    this.list.reset();
    void this.list.load();
  }

  private async fetchPage({ signal, offset }: { signal: AbortSignal; offset: number }) {
    const { category, sort } = this.filter;
    const q = this.filter.query.trim() || undefined;
    const query = { q, limit: PAGE_SIZE, offset, sort_by: q ? "relevance" : sort, sort_order: "desc", category };
    const { body } = await HttpClient.get({ url: Endpoints.guildDiscovery, query, signal });
    signal.throwIfAborted();
    const { guilds, total, taxonomy } = normalizeDiscoveryPage(body);
    runInAction(() => {
      this.total = total;
      this.categories = taxonomy;
    });
    return guilds;
  }
}
