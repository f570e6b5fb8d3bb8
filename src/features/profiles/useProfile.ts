import { useEffect, useState } from "react";
import { DeveloperOptionsStore } from "@/core/settings/DeveloperOptionsStore";
import { Logger } from "@/core/util/Logger";
import type { Id } from "@/core/wire/common";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { MemberSubscriptionStore } from "@/stores/members/MemberSubscriptionStore";
import { buildPreviewProfile } from "@/stores/users/buildPreviewProfile";
import { fetchProfile } from "@/stores/users/profileActions";
import { UserProfileStore } from "@/stores/users/UserProfileStore";
import { UserRecord } from "@/stores/users/UserRecord";
import { UserStore } from "@/stores/users/UserStore";

const SLOW_LOAD_MS = 3000;

const createPlaceholderUser = (id: Id) =>
  new UserRecord({
    id,
    username: id,
    discriminator: "0000",
    global_name: null,
    avatar: null,
    avatar_color: null,
    flags: 0,
  });

/** Loads a member and keeps them up to date while mounted. Returns undefined for a user who isn't a member. */
export function useMember(guildId: Id | null | undefined, userId: Id) {
  useEffect(() => {
    if (!guildId) return;
    MemberSubscriptionStore.touchMember(guildId, userId);
    GuildMemberStore.ensureMembersLoaded(guildId, [userId]).catch((error) =>
      new Logger("UserProfile").error("Failed to fetch guild member:", error),
    );
    return () => MemberSubscriptionStore.unsubscribe(guildId, userId);
  }, [userId, guildId]);
  return GuildMemberStore.getMember(guildId, userId);
}

/**
 * Returns a user's profile: first what is already known, then the server's answer. The calling component's React key
 * must contain both ids. `localUser`, a webhook or a user with unsaved edits, is shown without a request.
 */
export function useProfile(userId: Id, guildId: Id | null | undefined, localUser?: UserRecord) {
  const isLocal = localUser !== undefined;
  const [fetched, setFetched] = useState(() => UserProfileStore.getProfile(userId, guildId));
  const [hasFailed, setHasFailed] = useState(false);

  useEffect(() => {
    if (isLocal) return;
    let isCurrent = true;
    const load = () =>
      fetchProfile(userId, guildId).then(
        (profile) => isCurrent && setFetched(profile),
        () => isCurrent && setHasFailed(true),
      );
    const timer = setTimeout(load, DeveloperOptionsStore.slowProfileLoad ? SLOW_LOAD_MS : 0);
    return () => {
      isCurrent = false;
      clearTimeout(timer);
    };
  }, [userId, guildId, isLocal]);

  const knownUser = localUser ?? UserStore.getUser(userId);
  const user = knownUser ?? createPlaceholderUser(userId);
  const isLoading = !isLocal && !fetched && !hasFailed;
  return {
    user,
    profile: fetched ?? buildPreviewProfile(user).withGuildId(guildId ?? null),
    isLoading,
    /** Not even the name is known yet. */
    isBlank: isLoading && !knownUser,
    isIncomplete: hasFailed || DeveloperOptionsStore.forceProfileDataWarning,
  };
}
