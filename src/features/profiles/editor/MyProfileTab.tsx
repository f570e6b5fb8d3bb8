import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import type { Id } from "@/core/wire/common";
import { normalizePrivateUser } from "@/core/wire/normalize/users";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { updateProfile } from "@/stores/users/accountActions";
import { clearCurrentUserProfiles } from "@/stores/users/profileActions";
import { UserStore } from "@/stores/users/UserStore";
import { UnclaimedAccountAlert } from "@/uikit/indicators/UnclaimedAccountAlert";
import { useSettings } from "@/uikit/settings/SettingsNavigation";
import { SettingsSection } from "@/uikit/settings/SettingsSection";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { GuildProfileForm } from "./GuildProfileForm";
import styles from "./ProfileEditor.module.css";
import { ProfileForm } from "./ProfileForm";
import { ProfileTypeSelector } from "./ProfileTypeSelector";
import type { ProfileValues } from "./profileValues";
import { readGlobalProfile, toGlobalUpdate } from "./profileValues";

export const MyProfileTab = observer(function MyProfileTab({ initialGuildId }: { initialGuildId?: Id }) {
  const [picked, setPicked] = useState(() => GuildStore.getGuild(initialGuildId));
  const hasUnsavedChanges = useSettings().forms.length > 0;
  const available = GuildStore.getGuild(picked?.id);
  // During an outage, a community's form stays open only while it has edits. Otherwise the selection is cleared, so
  // that the community's return doesn't replace the global form.
  if (picked && !available && !hasUnsavedChanges) setPicked(undefined);
  const guild = available ?? picked;
  const user = UserStore.currentUser;
  if (!user) return null;

  const saveGlobalProfile = async (changes: Partial<ProfileValues>) => {
    const stored = normalizePrivateUser(await updateProfile(toGlobalUpdate(changes)));
    clearCurrentUserProfiles();
    ToastStore.success(t`Profile updated`);
    return readGlobalProfile(user.withUpdates(stored));
  };

  return (
    <div className={styles.page}>
      {!user.isClaimed() && <UnclaimedAccountAlert />}
      <ProfileTypeSelector selected={guild} disabled={hasUnsavedChanges} onChange={setPicked} />
      <SettingsSection
        id="profile-customization"
        title={guild ? t`Profile Customization for ${{ name: guild.name }}` : t`Profile Customization`}
        description={t`Edit your profile appearance and see a live preview`}
      >
        {guild ? (
          <GuildProfileForm key={guild.id} user={user} guildId={guild.id} />
        ) : (
          <ProfileForm user={user} onSave={saveGlobalProfile} />
        )}
      </SettingsSection>
    </div>
  );
});
