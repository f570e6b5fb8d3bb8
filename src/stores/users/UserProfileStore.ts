import { action, observable } from "mobx";
import { ME } from "@/core/api/constants";
import type { Id } from "@/core/wire/common";
import type { UserProfileRecord } from "./UserProfileRecord";
import { UserStore } from "./UserStore";

const KEPT_FOR = 60_000;

const keyOf = (userId: Id, guildId: Id | null | undefined) => `${userId}:${guildId || ME}`;

/** Profiles, cached for a minute. */
export const UserProfileStore = new (class UserProfileStore {
  private readonly profiles = observable.map<string, UserProfileRecord>([], { deep: false });
  private readonly timers = new Map<string, ReturnType<typeof setTimeout>>();

  /** Returns the profile in the guild, or the global one without `guildId`. Neither is used in place of the other. */
  getProfile(userId: Id, guildId?: Id | null): UserProfileRecord | undefined {
    return this.profiles.get(keyOf(userId, guildId));
  }

  @action handleProfileCreate(profile: UserProfileRecord): void {
    const key = keyOf(profile.userId, profile.guildId);
    this.forget(key);
    this.profiles.set(key, profile);
    this.timers.set(
      key,
      setTimeout(() => this.forget(key), KEPT_FOR),
    );
  }

  handleProfileInvalidate(userId: Id, guildId?: Id | null): void {
    this.forget(keyOf(userId, guildId));
  }

  /** Drops the current user's profiles, global and in all guilds. */
  @action handleProfilesClear(): void {
    const own = `${UserStore.currentUserId}:`;
    for (const key of [...this.profiles.keys()]) if (key.startsWith(own)) this.forget(key);
  }

  @action reset(): void {
    for (const key of [...this.profiles.keys()]) this.forget(key);
  }

  @action private forget(key: string): void {
    clearTimeout(this.timers.get(key));
    this.timers.delete(key);
    this.profiles.delete(key);
  }
})();
