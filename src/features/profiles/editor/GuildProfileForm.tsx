import { t } from "@lingui/core/macro";
import { WarningCircleIcon } from "@phosphor-icons/react/dist/csr/WarningCircle";
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import { whenEventsReceived } from "@/core/http/whenEventsReceived";
import type { Id } from "@/core/wire/common";
import { updateOwnMemberProfile } from "@/stores/members/memberActions";
import { fetchProfile, invalidateProfile } from "@/stores/users/profileActions";
import type { UserProfileRecord } from "@/stores/users/UserProfileRecord";
import type { UserRecord } from "@/stores/users/UserRecord";
import { Spinner } from "@/uikit/indicators/Spinner";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import styles from "./ProfileEditor.module.css";
import { ProfileForm } from "./ProfileForm";
import type { ProfileValues } from "./profileValues";
import { readGuildProfile, toGuildUpdate } from "./profileValues";

/** Loads and edits the profile in one community. Needs the community's id as key, so that no edits are carried over. */
export const GuildProfileForm = observer(function GuildProfileForm({
  user,
  guildId,
}: {
  user: UserRecord;
  guildId: Id;
}) {
  const [profile, setProfile] = useState<UserProfileRecord>();
  const [hasFailed, setHasFailed] = useState(false);
  const userId = user.id;
  useEffect(() => {
    if (!hasFailed) fetchProfile(userId, guildId).then(setProfile, () => setHasFailed(true));
  }, [userId, guildId, hasFailed]);

  if (hasFailed) {
    return (
      <StatusSlate
        Icon={WarningCircleIcon}
        title={t`Failed to load this profile`}
        actions={[{ text: t`Retry`, onClick: () => setHasFailed(false) }]}
      />
    );
  }
  if (!profile) return <Spinner className={styles.loading} />;

  const save = async (changes: Partial<ProfileValues>): Promise<ProfileValues> => {
    if (changes.avatar || changes.banner) await whenEventsReceived();
    const update = toGuildUpdate(changes, user, profile.guildMember?.profileFlags ?? 0);
    await updateOwnMemberProfile(guildId, update);
    invalidateProfile(userId, guildId);
    ToastStore.success(t`Community profile updated`);

    // The save has succeeded. If the profile can't be fetched afterwards, the values that were sent are used.
    const former = profile.guildMemberProfile;
    const {
      bio = former?.bio ?? null,
      pronouns = former?.pronouns ?? null,
      accent_color = former?.accent_color ?? null,
      banner = former?.banner ?? null,
    } = update;
    const stored = await fetchProfile(userId, guildId, true).catch(() =>
      profile.withUpdates({ guild_member_profile: { bio, pronouns, accent_color, banner, banner_color: null } }),
    );
    setProfile(stored);
    // Nickname and image modes belong to the member, whose gateway event may not have arrived yet.
    return {
      ...readGuildProfile(user, stored),
      ...(changes.nick !== undefined && { nick: changes.nick.trim() }),
      ...(changes.avatar && { avatar: { ...changes.avatar, upload: null } }),
      ...(changes.banner && { banner: { ...changes.banner, upload: null } }),
    };
  };

  return <ProfileForm user={user} guildProfile={profile} onSave={save} />;
});
