import type { Id } from "@/core/wire/common";

/** All that the search knows of somebody. It comes whole, and takes the place of what was known. */
export interface MemberSearchUser {
  id: Id;
  /** With its discriminator, "ada#0001". */
  username: string;
  /** What else they are called: the name they show, and their nicknames. */
  names: readonly string[];
  isBot?: true;
  isFriend: boolean;
  guildIds: readonly Id[];
}

export interface MemberSearchQuery {
  query: string;
  limit: number;
  filters?: { friends?: boolean; guild?: Id };
  /** Never found. */
  blacklist?: readonly Id[];
  /** Found whatever the filters say. */
  whitelist?: readonly Id[];
  /** What somebody's score is multiplied by. */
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
  /** The best first. */
  payload: readonly MemberSearchResult[];
}
