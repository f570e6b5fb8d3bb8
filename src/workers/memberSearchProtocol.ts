import type { Id } from "@/core/wire/common";

/** All that the search knows about a user. An update replaces the whole entry. */
export interface MemberSearchUser {
  id: Id;
  /** With its discriminator, "ada#0001". */
  username: string;
  /** The display name and all nicknames. */
  names: readonly string[];
  isBot?: true;
  isFriend: boolean;
  guildIds: readonly Id[];
}

export interface MemberSearchQuery {
  query: string;
  limit: number;
  filters?: { friends?: boolean; guild?: Id };
  /** Users that are never found. */
  blacklist?: readonly Id[];
  /** Users that the filters don't apply to. */
  whitelist?: readonly Id[];
  /** Factors for the scores of users. */
  boosters?: Readonly<Record<Id, number>>;
}

export type MemberSearchResult = Pick<MemberSearchUser, "id" | "username" | "isBot">;

export type MemberSearchRequest =
  | { type: "UPDATE_USERS"; payload: { users: readonly MemberSearchUser[] } }
  | { type: "QUERY_SET"; uuid: string; payload: MemberSearchQuery }
  | { type: "QUERY_CLEAR"; uuid: string };

export interface MemberSearchAnswer {
  type: "USER_RESULTS";
  uuid: string;
  /** The best match comes first. */
  payload: readonly MemberSearchResult[];
}
