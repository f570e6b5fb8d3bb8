import { useState } from "react";
import type { Id } from "@/core/wire/common";
import { UserStore } from "@/stores/users/UserStore";
import type { ProfileLook } from "./card/getProfileLook";
import { getProfileLook, toGlobalProfile } from "./card/getProfileLook";
import { useMember, useProfile } from "./useProfile";

/** The state of a full profile, in the dialog and the phone's sheet. `view` switches to the global profile and back. */
export function useFullProfile(userId: Id, guildId: Id | null | undefined, preview?: ProfileLook) {
  useMember(preview ? null : guildId, userId);
  const { user, profile, ...state } = useProfile(userId, guildId, preview?.user);
  const [isGlobal, setIsGlobal] = useState(false);
  const hasCommunityProfile = Boolean(profile.guildMember && profile.guildMemberProfile);
  return {
    ...state,
    user,
    profile,
    look: preview ?? getProfileLook(user, isGlobal ? toGlobalProfile(profile) : profile),
    isSelf: userId === UserStore.currentUserId,
    view: hasCommunityProfile ? { isGlobal, toggle: () => setIsGlobal(!isGlobal) } : undefined,
  };
}
