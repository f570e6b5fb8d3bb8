/*
 * Keeps the current user's relationships in one map keyed by the other user's id, so there is at
 * most one record per user. A connection snapshot replaces the whole map, and later updates and
 * removals change single entries. The getters and checks derive their answers from that map, while
 * user details come from UserStore.
 */
import { action, computed } from "mobx";
import { RelationshipType } from "@/core/api/constants";
import { RecordMap } from "@/core/util/RecordMap";
import type { Id } from "@/core/wire/common";
import type { Ready } from "@/core/wire/events";
import type { Relationship } from "@/core/wire/users";
import type { UserRecord } from "@/stores/users/UserRecord";
import { UserStore } from "@/stores/users/UserStore";
import { RelationshipRecord } from "./RelationshipRecord";

export const RelationshipStore = new (class RelationshipStore {
  private readonly relationships = new RecordMap<Id, RelationshipRecord>();

  getRelationship(userId: Id): RelationshipRecord | undefined {
    return this.relationships.get(userId);
  }

  getRelationships(): RelationshipRecord[] {
    return [...this.relationships.values()];
  }

  /** Calls the listener for each user whose relationship changes. Returns the disposer. */
  follow(listener: (userId: Id) => void): () => void {
    return this.relationships.follow(listener);
  }

  get friends(): UserRecord[] {
    // The record looks its user up in UserStore, so a friend whose user is not found there is left
    // out: three FRIEND records with one unknown user give two entries.
    return this.getRelationships().flatMap(({ type, user }) => (type === RelationshipType.FRIEND && user ? user : []));
  }

  @computed get incomingRequests(): RelationshipRecord[] {
    return this.getRelationships().filter(({ type }) => type === RelationshipType.INCOMING_REQUEST);
  }

  isBlocked(userId: Id): boolean {
    // An unknown user has no record, so the comparison is with undefined and gives false.
    return this.relationships.get(userId)?.type === RelationshipType.BLOCKED;
  }

  isFriend(userId: Id): boolean {
    return this.relationships.get(userId)?.type === RelationshipType.FRIEND;
  }

  @action handleConnectionOpen({ relationships }: Pick<Ready, "relationships">): void {
    // Clearing first drops relationships that ended while disconnected. The action batches both
    // steps, so MobX reactions don't run on the empty map in between.
    this.relationships.clear();
    for (const relationship of relationships) this.updateRelationship(relationship);
  }

  @action updateRelationship(relationship: Relationship): void {
    // The user goes into UserStore before the record is set, so whoever reacts to the new record
    // can already resolve its user.
    if (relationship.user) UserStore.cacheUser(relationship.user);
    this.relationships.set(relationship.id, new RelationshipRecord(relationship));
  }

  @action removeRelationship({ id }: { id: Id }): void {
    this.relationships.delete(id);
  }

  @action reset(): void {
    this.relationships.clear();
  }
})();
