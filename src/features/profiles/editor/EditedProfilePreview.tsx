import { observer } from "mobx-react-lite";
import type { UserProfileRecord } from "@/stores/users/UserProfileRecord";
import type { UserRecord } from "@/stores/users/UserRecord";
import { ProfilePreview } from "../card/ProfilePreview";
import type { ProfileValues } from "./profileValues";
import { readGuildProfile } from "./profileValues";

interface EditedProfilePreviewProps {
  user: UserRecord;
  values: ProfileValues;
  /** The saved community profile, when one is edited. */
  guildProfile?: UserProfileRecord;
}

export const EditedProfilePreview = observer(function EditedProfilePreview({
  user,
  values,
  guildProfile,
}: EditedProfilePreviewProps) {
  const { avatar, banner } = values;
  const uploads = { previewAvatarUrl: avatar.upload, previewBannerUrl: banner.upload };
  if (!guildProfile) {
    return (
      <ProfilePreview
        user={user}
        {...uploads}
        hasClearedAvatar={avatar.mode !== "custom"}
        hasClearedBanner={banner.mode !== "custom"}
        previewGlobalName={values.global_name.trim() || null}
        previewBio={values.bio}
        previewPronouns={values.pronouns}
        previewAccentColor={values.accent_color}
        previewBadgeSettings={values.badges}
      />
    );
  }
  // For fields that are empty in the community profile, other users see the global ones.
  const saved = readGuildProfile(user, guildProfile);
  return (
    <ProfilePreview
      user={user}
      {...uploads}
      guildId={guildProfile.guildId}
      guildMemberProfile={guildProfile.guildMemberProfile ?? { ...guildProfile.userProfile, banner: null }}
      hasClearedAvatar={avatar.mode === "unset"}
      hasClearedBanner={banner.mode === "unset"}
      ignoreGuildAvatar={avatar.mode === "inherit" || saved.avatar.mode !== "custom"}
      ignoreGuildBanner={banner.mode === "inherit" || saved.banner.mode !== "custom"}
      previewNick={values.nick.trim() || user.displayName}
      previewBio={values.bio || user.bio}
      previewPronouns={values.pronouns.trim() || user.pronouns}
      previewAccentColor={values.accent_color ?? user.accentColor}
    />
  );
});
