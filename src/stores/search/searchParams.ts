import type { Id } from "@/core/wire/common";

export const SEARCH_SCOPES = [
  "current",
  "all_guilds",
  "all_dms",
  "open_dms",
  "all",
  "open_dms_and_all_guilds",
] as const;
export type SearchScope = (typeof SEARCH_SCOPES)[number];
export type SearchSortMode = "newest" | "oldest" | "relevant";

/** The users and channels that were picked from suggestions, by the text that stands for them in a query. */
export interface SearchHints {
  readonly usersByTag: Readonly<Record<string, Id>>;
  readonly channelsByName: Readonly<Record<string, Id>>;
}

/** The filters that also exist in a negated form, for example `excludeAuthorId` for `authorId`. */
export type SearchListName =
  | "authorId"
  | "mentions"
  | "channelId"
  | "has"
  | "embedType"
  | "embedProvider"
  | "linkHostname"
  | "attachmentFilename"
  | "attachmentExtension";

export interface MessageSearchParams
  extends Partial<Record<SearchListName | `exclude${Capitalize<SearchListName>}`, string[]>> {
  content?: string;
  /** Finds messages that contain any one of these texts. */
  contents?: string[];
  authorType?: string[];
  mentionEveryone?: boolean;
  pinned?: boolean;
  includeNsfw?: boolean;
  sortBy?: "timestamp" | "relevance";
  sortOrder?: "asc" | "desc";
  scope?: SearchScope;
  minId?: Id;
  maxId?: Id;
  page?: number;
  hitsPerPage?: number;
}

export const SORT_PARAMS = {
  newest: { sortBy: "timestamp", sortOrder: "desc" },
  oldest: { sortBy: "timestamp", sortOrder: "asc" },
  relevant: { sortBy: "relevance", sortOrder: "desc" },
} as const satisfies Record<SearchSortMode, MessageSearchParams>;

/** Returns the request's body: the same fields in snake case, without those that aren't set. */
export function buildSearchRequestParams(params: MessageSearchParams, extra: object = {}): Record<string, unknown> {
  const entries = Object.entries({ ...params, hitsPerPage: params.hitsPerPage ?? 25, page: params.page ?? 1 }).map(
    ([name, value]) => [name.replace(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`), value],
  );
  return Object.fromEntries([...entries, ...Object.entries(extra)].filter(([, value]) => value != null));
}
