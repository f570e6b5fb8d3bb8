import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { GuildIcon } from "@/avatars/GuildIcon";
import { getGuildBannerUrl, getGuildSplashUrl } from "@/core/api/imageUrls";
import { ImagePreviewField } from "@/uikit/crop/ImagePreviewField";
import { TextField } from "@/uikit/inputs/TextField";
import { SettingsSection } from "@/uikit/settings/SettingsSection";
import styles from "../Fields.module.css";
import { GuildImageField } from "./GuildImageField";
import { getShownImage } from "./getImageFields";
import { InvitePreviewRow } from "./InvitePreviewRow";
import { OverviewSwitch } from "./OverviewSwitch";
import { GuildInviteCardPreview } from "./previews/GuildInviteCardPreview";
import type { OverviewProps } from "./useOverviewForm";

export const BrandingSection = observer(function BrandingSection(props: OverviewProps) {
  const { guild, form } = props;
  const { name, icon, banner, splash, embed_splash } = form.values;
  return (
    <SettingsSection
      id="branding"
      title={t`Branding`}
      description={t`Update your icon, name, banner, and invite background`}
    >
      <div className={styles.fields}>
        <GuildImageField
          {...props}
          field="icon"
          preview={
            <GuildIcon
              guild={{ id: guild.id, name, icon: icon === null ? null : guild.icon }}
              previewUrl={icon ?? undefined}
              size={80}
            />
          }
        />
        <TextField
          label={t`Name`}
          placeholder={t`My Awesome Community`}
          minLength={1}
          maxLength={100}
          autoComplete="off"
          {...form.field("name")}
        />
        {guild.features.has("BANNER") && (
          <>
            <GuildImageField
              {...props}
              field="banner"
              preview={
                <ImagePreviewField
                  imageUrl={getShownImage(banner, getGuildBannerUrl(guild, true))}
                  placeholderText={t`No community banner`}
                  altText={t`Banner preview`}
                />
              }
            />
            <OverviewSwitch
              {...props}
              field="detached_banner"
              label={t`Detached Banner`}
              description={t`When enabled, the banner appears in its own section below the community header.`}
            />
          </>
        )}
        {guild.features.has("INVITE_SPLASH") && (
          <>
            <GuildImageField
              {...props}
              field="splash"
              preview={
                <ImagePreviewField
                  imageUrl={getShownImage(splash, getGuildSplashUrl(guild))}
                  placeholderText={t`No invite background`}
                  altText={t`Invite splash preview`}
                />
              }
            />
            <InvitePreviewRow {...props} />
            <GuildImageField
              {...props}
              field="embed_splash"
              preview={<GuildInviteCardPreview guild={guild} splash={embed_splash} />}
            />
          </>
        )}
      </div>
    </SettingsSection>
  );
});
