import type { Relationship } from "@/core/wire/users";
import { UserStore } from "@/stores/users/UserStore";

/** A friendship, a block, or a friend request in either direction. */
export class RelationshipRecord {
  /** The other user's id. */
  readonly id;
  readonly type;
  readonly since;
  readonly nickname;

  constructor(data: Relationship) {
    this.id = data.id;
    this.type = data.type;
    this.since = data.since ? new Date(data.since) : null;
    this.nickname = data.nickname ?? null;
  }

  get user() {
    return UserStore.getUser(this.id);
  }
}
