import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { openPremiumModal } from "@/open/premium";
import { ProfileImageField } from "@/uikit/crop/ProfileImageField";
import { chooseProfileImage, type ProfileImageKind } from "@/uikit/crop/profileImages";
import { OrvaniteUpsell } from "@/uikit/indicators/OrvaniteUpsell";
import { RadioGroup } from "@/uikit/inputs/RadioGroup";
import { openConfirm } from "@/uikit/modals/dialogs";
import { MAX_BIO_LENGTH_PREMIUM } from "./BioEditor";
import { OrvaniteLink } from "./OrvaniteLink";
import styles from "./ProfileEditor.module.css";
import type { ImageMode, ImageValue } from "./profileValues";

interface ImageUploaderProps {
  kind: ProfileImageKind;
  value: ImageValue;
  /** Whether the server has an uploaded image, which the mode "custom" shows again. */
  hasStored: boolean;
  onChange: (value: ImageValue) => void;
  hasPremium: boolean;
  isPerGuildProfile: boolean;
  error?: string;
}

const describeAvatar = () => ({
  modes: t`Avatar mode selection`,
  inherit: t`Show your global profile avatar in this community`,
  custom: t`Upload a custom avatar for this community`,
  unset: t`Show default avatar, ignoring your global profile`,
});

const describeBanner = () => ({
  modes: t`Banner mode selection`,
  inherit: t`Show your global profile banner in this community`,
  custom: t`Upload a custom banner for this community`,
  unset: t`Show accent color only, ignoring your global profile`,
});

function offerAnimatedAvatars() {
  void openConfirm({
    title: t`Animated Avatars Require Orvanite`,
    description: (
      <div className={styles.field}>
        <p>{t`Animated avatars (GIFs) are a premium feature exclusively available to Orvanite subscribers.`}</p>
        <p>{t`With Orvanite, you can use animated GIFs for both your avatar and banner, customize your 4-digit tag, write longer bios (up to ${MAX_BIO_LENGTH_PREMIUM} characters), and unlock many other premium features.`}</p>
      </div>
    ),
    primaryText: t`Get Orvanite`,
    primaryVariant: "primary",
    onPrimary: () => openPremiumModal(),
  });
}

/** Chooses, crops and removes an avatar or a banner. */
export const ImageUploader = observer(function ImageUploader({
  kind,
  value,
  hasStored,
  onChange,
  hasPremium,
  isPerGuildProfile,
  error,
}: ImageUploaderProps) {
  const isAvatar = kind === "avatar";
  const texts = isAvatar ? describeAvatar() : describeBanner();
  const isCustom = value.mode === "custom";
  const isFreeGlobal = !hasPremium && !isPerGuildProfile;

  const choose = () =>
    chooseProfileImage(
      kind,
      (upload) => onChange({ mode: "custom", upload }),
      isAvatar && !hasPremium ? offerAnimatedAvatars : undefined,
    );

  function setMode(mode: ImageMode) {
    if (mode !== "custom" || hasStored) onChange({ mode, upload: null });
    if (mode === "custom") choose();
  }

  const remove = isCustom ? () => setMode("inherit") : undefined;
  if (isFreeGlobal && !isAvatar) {
    return (
      // Without Orvanite (premium), users can't choose a banner. An earlier one stays until they remove it.
      <ProfileImageField kind={kind} onRemove={remove} hint={null} error={error}>
        <OrvaniteUpsell>{t`Customize your profile with a static or animated banner image to make it stand out.`}</OrvaniteUpsell>
      </ProfileImageField>
    );
  }
  return (
    <ProfileImageField
      kind={kind}
      onChoose={isCustom || !isPerGuildProfile ? choose : undefined}
      onRemove={remove}
      isChoosingDisabled={isPerGuildProfile && !hasPremium}
      hint={
        isFreeGlobal ? (
          <Trans>
            JPEG, PNG, WebP. Max 10MB. Recommended: 512×512px. Animated avatars (GIF) require <OrvaniteLink />.
          </Trans>
        ) : undefined
      }
      error={error}
    >
      {isPerGuildProfile && (
        <RadioGroup<ImageMode>
          aria-label={texts.modes}
          value={value.mode}
          options={[
            { value: "inherit", name: t`Use global profile`, desc: texts.inherit },
            { value: "custom", name: t`Use custom image`, desc: texts.custom, disabled: !hasPremium },
            { value: "unset", name: t`Don't show`, desc: texts.unset },
          ]}
          onChange={setMode}
        />
      )}
    </ProfileImageField>
  );
});
