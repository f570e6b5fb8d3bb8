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

/** One request at a time for each account, person and community; whoever asks meanwhile gets the same answer. */
const pending = new Map<string, Promise<UserProfileRecord>>();
const keyOf = (userId: Id, guildId: Id | null) => `${UserStore.currentUserId}:${userId}:${guildId ?? ME}`;

/** Somebody's profile, from memory unless `force` asks for a fresh one. */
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
    // An answer that was asked for before the profile changed, or by another account, is not worth keeping.
    if (pending.get(key) === fetching && key === keyOf(userId, guildId)) UserProfileStore.handleProfileCreate(profile);
    return profile;
  } finally {
    if (pending.get(key) === fetching) pending.delete(key);
  }
}

/** Fetches ahead of a click. A failure is logged, and the view that opens asks again and reports it. */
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

/** Drops the cached profile. */
export function invalidateProfile(userId: Id, guildId: Id | null = null): void {
  UserProfileStore.handleProfileInvalidate(userId, guildId);
  pending.delete(keyOf(userId, guildId));
}

/** After a change of the user's own profile, which shows in every community. */
export function clearCurrentUserProfiles(): void {
  UserProfileStore.handleProfilesClear();
  const ownId = UserStore.currentUserId;
  for (const key of [...pending.keys()]) if (key.startsWith(`${ownId}:${ownId}:`)) pending.delete(key);
}

/** Resolves with whether it was saved. A note that wasn't is kept for the next editor, and the user is told why. */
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
