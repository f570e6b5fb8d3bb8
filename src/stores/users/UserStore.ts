import { action, computed } from "mobx";
import { RecordMap } from "@/core/util/RecordMap";
import { currentUserId } from "@/core/window/currentUserId";
import type { Id } from "@/core/wire/common";
import type { Ready } from "@/core/wire/events";
import type { PrivateUser, User } from "@/core/wire/users";
import { UserRecord } from "./UserRecord";

/** All known users, one record each. */
export const UserStore = new (class UserStore {
  private readonly users = new RecordMap<Id, UserRecord>();

  getUser(id: Id | null | undefined): UserRecord | undefined {
    return id ? this.users.get(id) : undefined;
  }

  /** Calls the listener for each user that is added or changed. Returns the disposer. */
  follow(listener: (userId: Id) => void): () => void {
    return this.users.follow(listener);
  }

  /** The signed-in user's id. It is known from the start of the session, their record only after READY. */
  get currentUserId(): Id | null {
    return currentUserId.get();
  }

  get currentUser(): UserRecord | undefined {
    return this.getUser(this.currentUserId);
  }

  @computed get usersList(): readonly UserRecord[] {
    return [...this.users.values()];
  }

  getUserByTag(tag: string): UserRecord | undefined {
    return this.usersList.find((user) => user.tag === tag);
  }

  /** Merges a user's public fields and keeps the private ones. Call it inside an action. */
  cacheUser(user: User): UserRecord {
    const known = this.users.get(user.id);
    const record = known?.withUpdates(user) ?? new UserRecord(user);
    if (record !== known) this.users.set(user.id, record);
    return record;
  }

  @action cacheUsers(users: readonly User[]): void {
    for (const user of users) this.cacheUser(user);
  }

  /** Users missing from READY are kept, because messages on screen refer to them. */
  @action handleConnectionOpen({ user, users }: Pick<Ready, "user" | "users">): void {
    this.cacheUsers(users);
    this.handleUserUpdate(user);
  }

  /** The server sends all data of the signed-in user, so it replaces the record. */
  @action handleUserUpdate(user: PrivateUser): void {
    this.users.set(user.id, new UserRecord(user));
  }

  @action reset(): void {
    this.users.clear();
  }
})();
