import { t } from "@lingui/core/macro";
import { ME } from "@/core/api/constants";
import { Endpoints } from "@/core/api/Endpoints";
import { HttpClient } from "@/core/http/HttpClient";
import { loggedRequests } from "@/core/http/loggedRequests";
import type { Id } from "@/core/wire/common";
import { normalizeProfile } from "@/core/wire/normalize/users";
import { toastFailure } from "@/uikit/forms/toastFailure";
import { UserNoteStore } from "./UserNoteStore";
import { UserProfileRecord } from "./UserProfileRecord";
import { UserProfileStore } from "./UserProfileStore";
import { UserStore } from "./UserStore";

const request = loggedRequests("UserProfiles");

/** Requests under way, by account, user and guild. Another call for the same profile shares the request. */
const pending = new Map<string, Promise<UserProfileRecord>>();
const keyOf = (userId: Id, guildId: Id | null) => `${UserStore.currentUserId}:${userId}:${guildId ?? ME}`;

/** Returns a user's profile, from the cache unless `force` is set. */
export async function fetchProfile(userId: Id, guildId: Id | null = null, force = false): Promise<UserProfileRecord> {
  const known = force ? undefined : UserProfileStore.getProfile(userId, guildId);
  if (known) return known;
  const key = keyOf(userId, guildId);
  const running = pending.get(key);
  if (running) return running;
  const fetching = requestProfile(userId, guildId);
  pending.set(key, fetching);
  try {
    const profile = await fetching;
    // Not cached if the profile was invalidated or the account was switched during the request.
    if (pending.get(key) === fetching && key === keyOf(userId, guildId)) UserProfileStore.handleProfileCreate(profile);
    return profile;
  } finally {
    if (pending.get(key) === fetching) pending.delete(key);
  }
}

/** Fetches a profile before a click opens it. A failure is only logged: the view that opens tries again. */
export function prefetchProfile(userId: Id, guildId: Id | null = null): void {
  fetchProfile(userId, guildId).catch(() => {});
}

async function requestProfile(userId: Id, guildId: Id | null): Promise<UserProfileRecord> {
  const query = { guild_id: guildId, with_mutual_friends: true, with_mutual_guilds: true };
  const answer = HttpClient.get({ url: Endpoints.userProfile(userId), query });
  const { user, ...profile } = normalizeProfile(
    await request(`fetch profile for user ${userId} in ${guildId ?? ME}`, answer),
  );
  UserStore.cacheUsers([user]);
  return new UserProfileRecord(userId, guildId, profile);
}

/** Drops the cached profile. The answer to a request under way isn't cached. */
export function invalidateProfile(userId: Id, guildId: Id | null = null): void {
  UserProfileStore.handleProfileInvalidate(userId, guildId);
  pending.delete(keyOf(userId, guildId));
}

/** Drops the current user's cached profiles after a change of the global one: those in guilds also show its fields. */
export function clearCurrentUserProfiles(): void {
  UserProfileStore.handleProfilesClear();
  const ownId = UserStore.currentUserId;
  for (const key of [...pending.keys()]) if (key.startsWith(`${ownId}:${ownId}:`)) pending.delete(key);
}

/** Resolves with whether the note was saved. If not, a toast says why, and the text stays for the next attempt. */
export async function saveUserNote(userId: Id, note: string): Promise<boolean> {
  UserNoteStore.setUnsavedNote(userId, note);
  try {
    await request(`save note for user ${userId}`, HttpClient.put(Endpoints.userNote(userId), { note }));
    UserNoteStore.handleNoteSaved(userId, note);
    return true;
  } catch (error) {
    UserNoteStore.handleNoteRefused(userId, note);
    toastFailure(error, t`Your note was not saved.`);
    return false;
  }
}
