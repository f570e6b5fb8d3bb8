import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { DEFAULT_ACCENT_COLOR } from "@/core/api/constants";
import { getMemberActions } from "@/stores/members/getMemberActions";
import type { UserProfileRecord } from "@/stores/users/UserProfileRecord";
import type { UserRecord } from "@/stores/users/UserRecord";
import { ColorPickerField } from "@/uikit/colors/ColorPickerField";
import { FieldError } from "@/uikit/forms/FieldError";
import { useSettingsForm } from "@/uikit/forms/useSettingsForm";
import { OrvaniteUpsell } from "@/uikit/indicators/OrvaniteUpsell";
import { TextField } from "@/uikit/inputs/TextField";
import { BioEditor } from "./BioEditor";
import { EditedProfilePreview } from "./EditedProfilePreview";
import { ImageUploader } from "./ImageUploader";
import { PremiumBadgeSettings } from "./PremiumBadgeSettings";
import styles from "./ProfileEditor.module.css";
import type { ProfileValues } from "./profileValues";
import { readGlobalProfile, readGuildProfile } from "./profileValues";
import { UsernameSection } from "./UsernameSection";

const DEFAULT_ACCENT = Number.parseInt(DEFAULT_ACCENT_COLOR.slice(1), 16);

interface ProfileFormProps {
  user: UserRecord;
  /** The community profile to edit instead of the global one. */
  guildProfile?: UserProfileRecord;
  /** Resolves with the values as they are stored. */
  onSave: (changes: Partial<ProfileValues>) => Promise<ProfileValues>;
}

export const ProfileForm = observer(function ProfileForm({ user, guildProfile, onSave }: ProfileFormProps) {
  const form = useSettingsForm({
    saved: guildProfile ? readGuildProfile(user, guildProfile) : readGlobalProfile(user),
    onSubmit: onSave,
  });
  const hasPremium = user.isPremium();
  const isPerGuildProfile = guildProfile !== undefined;
  const isLocked = isPerGuildProfile && !hasPremium;
  // Without Orvanite, fields that have a value stay enabled, so that the user can remove the value.
  const memberProfile = guildProfile?.guildMemberProfile;
  const guild = guildProfile?.guild;
  const mayChangeNickname = guild ? getMemberActions(guild, user.id).canChangeNickname : true;

  return (
    <form aria-label={t`Profile customization form`} noValidate className={styles.page} onSubmit={form.handleSubmit}>
      <div className={styles.columns}>
        <div className={styles.fields}>
          {isPerGuildProfile ? (
            <TextField
              label={t`Community Nickname`}
              footer={t`This nickname will only be visible in this community`}
              placeholder={user.username}
              maxLength={32}
              disabled={!mayChangeNickname}
              {...form.field("nick")}
            />
          ) : (
            <>
              <UsernameSection user={user} />
              <TextField
                label={t`Display Name`}
                placeholder={user.username}
                maxLength={32}
                {...form.field("global_name")}
              />
            </>
          )}
          <TextField
            label={t`Pronouns`}
            placeholder={(isPerGuildProfile && user.pronouns) || t`they/them`}
            maxLength={40}
            {...form.field("pronouns")}
          />
          {isLocked && (
            <OrvaniteUpsell>{t`Customizing your avatar, banner, accent color, and bio for individual communities requires Orvanite. Community nickname and pronouns are free for everyone.`}</OrvaniteUpsell>
          )}
          {(["avatar", "banner"] as const).map((kind) => (
            <ImageUploader
              key={kind}
              kind={kind}
              hasPremium={hasPremium}
              isPerGuildProfile={isPerGuildProfile}
              hasStored={form.initial[kind].mode === "custom"}
              error={form.getError(kind)}
              {...form.control(kind)}
            />
          ))}
          <div className={styles.field}>
            <ColorPickerField
              label={t`Accent Color`}
              description={t`Customizes the border and banner color on your profile`}
              value={form.values.accent_color ?? 0}
              defaultValue={DEFAULT_ACCENT}
              disabled={isLocked && !memberProfile?.accent_color}
              onChange={(color) => form.setValue("accent_color", color || null)}
            />
            <FieldError error={form.getError("accent_color")} />
          </div>
          <BioEditor
            user={user}
            guildId={guildProfile?.guildId ?? undefined}
            disabled={isLocked && !memberProfile?.bio}
            error={form.getError("bio")}
            {...form.control("bio")}
          />
        </div>
        <div className={styles.preview}>
          <EditedProfilePreview user={user} values={form.values} guildProfile={guildProfile} />
        </div>
      </div>
      {!isPerGuildProfile && Boolean(user.premiumType) && (
        <PremiumBadgeSettings user={user} {...form.control("badges")} />
      )}
      {/* Enter submits a form of several fields only when it has a submit button. */}
      <button type="submit" hidden />
    </form>
  );
});
