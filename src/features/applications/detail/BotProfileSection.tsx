import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { BaseAvatar } from "@/avatars/BaseAvatar";
import { getUserAvatarUrl, getUserBannerUrl } from "@/core/api/imageUrls";
import type { Application } from "@/core/wire/account";
import { ImagePreviewField } from "@/uikit/crop/ImagePreviewField";
import { ProfileImageField } from "@/uikit/crop/ProfileImageField";
import { chooseProfileImage, type ProfileImageKind } from "@/uikit/crop/profileImages";
import { Textarea } from "@/uikit/inputs/Textarea";
import { TextField } from "@/uikit/inputs/TextField";
import { UsernameValidationRules } from "@/uikit/inputs/UsernameValidationRules";
import { SettingsSection } from "@/uikit/settings/SettingsSection";
import styles from "../Applications.module.css";
import type { ApplicationFormState } from "./useApplicationForm";

interface BotProfileSectionProps {
  bot: NonNullable<Application["bot"]>;
  form: ApplicationFormState;
}

export const BotProfileSection = observer(function BotProfileSection({ bot, form }: BotProfileSectionProps) {
  const { avatar, banner, username } = form.values;
  const avatarUrl = avatar === undefined ? getUserAvatarUrl(bot) : avatar;
  const bannerUrl = banner === undefined ? getUserBannerUrl(bot, true) : banner;
  const tagError = form.getError("username") ?? form.getError("discriminator");
  const imageField = (kind: ProfileImageKind, image?: string | null) => ({
    kind,
    error: form.getError(kind),
    onChoose: () => chooseProfileImage(kind, form.control(kind).onChange),
    onRemove: image ? () => form.control(kind).onChange(null) : undefined,
  });

  return (
    <SettingsSection
      id="bot"
      title={t`Bot profile`}
      description={t`Avatar, tag, and rich profile details for your bot.`}
    >
      <div className={styles.avatarRow}>
        <BaseAvatar aria-label={t`Bot avatar`} userId={bot.id} name={username} avatarUrl={avatarUrl} size={80} />
        <ProfileImageField {...imageField("avatar", avatar === undefined ? bot.avatar : avatar)} />
      </div>
      <div className={styles.field}>
        <div className={styles.tag}>
          <TextField
            {...form.field("username")}
            error={undefined}
            label={t`NembraTag`}
            aria-label={t`Bot Username`}
            placeholder="BotName"
            maxLength={32}
            required
          />
          <TextField
            {...form.field("discriminator")}
            error={undefined}
            aria-label={t`Discriminator`}
            placeholder="0000"
            inputMode="numeric"
            maxLength={4}
            disabled={!form.canChangeDiscriminator}
          />
        </div>
        {tagError && (
          <p role="alert" className={styles.error}>
            {tagError}
          </p>
        )}
        <UsernameValidationRules username={username} />
      </div>
      <Textarea
        {...form.field("bio")}
        label={t`Bot Bio`}
        placeholder={t`A helpful bot that does amazing things!`}
        minRows={3}
        maxRows={6}
        maxLength={1024}
      />
      <ProfileImageField {...imageField("banner", bannerUrl)} />
      <div className={styles.banner}>
        <ImagePreviewField
          imageUrl={bannerUrl ?? null}
          placeholderText={t`No bot banner`}
          altText={t`Bot banner preview`}
        />
      </div>
    </SettingsSection>
  );
});
