import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { getUserAvatarUrl, getUserBannerUrl } from "@/core/api/imageUrls";
import type { Application } from "@/core/wire/account";
import { ImagePreviewField } from "@/uikit/crop/ImagePreviewField";
import { Textarea } from "@/uikit/inputs/Textarea";
import { TextField } from "@/uikit/inputs/TextField";
import { UsernameValidationRules } from "@/uikit/inputs/UsernameValidationRules";
import { SettingsSection } from "@/uikit/settings/SettingsSection";
import styles from "../Applications.module.css";
import { BotImageButtons } from "./BotImageButtons";
import type { ApplicationFormState } from "./useApplicationForm";

interface BotProfileSectionProps {
  bot: NonNullable<Application["bot"]>;
  form: ApplicationFormState;
}

export const BotProfileSection = observer(function BotProfileSection({ bot, form }: BotProfileSectionProps) {
  const { avatar, banner, username } = form.values;
  const avatarUrl = avatar ?? getUserAvatarUrl(avatar === null ? { id: bot.id } : bot);
  const bannerUrl = banner === undefined ? getUserBannerUrl(bot, true) : banner;
  const tagError = form.getError("username") ?? form.getError("discriminator");

  return (
    <SettingsSection
      id="bot"
      title={t`Bot profile`}
      description={t`Avatar, tag, and rich profile details for your bot.`}
    >
      <div className={styles.avatarRow}>
        <img src={avatarUrl} alt={t`Bot avatar`} className={styles.avatar} />
        <BotImageButtons kind="avatar" hasImage={Boolean(avatar === undefined ? bot.avatar : avatar)} form={form} />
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
      <BotImageButtons kind="banner" hasImage={Boolean(bannerUrl)} form={form} />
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
