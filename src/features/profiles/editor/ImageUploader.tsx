import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { openConfirm } from "@/open/dialogs";
import { openPremiumModal } from "@/open/premium";
import { Button } from "@/uikit/buttons/Button";
import { chooseImage } from "@/uikit/crop/chooseImage";
import { CropAssetType } from "@/uikit/crop/cropAssets";
import { OrvaniteUpsell } from "@/uikit/indicators/OrvaniteUpsell";
import { RadioGroup } from "@/uikit/inputs/RadioGroup";
import { MAX_BIO_LENGTH_PREMIUM } from "./BioEditor";
import { OrvaniteLink } from "./OrvaniteLink";
import styles from "./ProfileEditor.module.css";
import type { ImageMode, ImageValue } from "./profileValues";

interface ImageUploaderProps {
  kind: "avatar" | "banner";
  value: ImageValue;
  onChange: (value: ImageValue) => void;
  hasPremium: boolean;
  isPerGuildProfile: boolean;
  error?: string;
}

const describeAvatar = () => ({
  assetType: CropAssetType.AVATAR,
  name: t`Avatar`,
  modes: t`Avatar mode selection`,
  change: t`Change Avatar`,
  remove: t`Remove Avatar`,
  inherit: t`Show your global profile avatar in this community`,
  custom: t`Upload a custom avatar for this community`,
  unset: t`Show default avatar, ignoring your global profile`,
  hint: t`JPEG, PNG, GIF, WebP. Max 10MB. Recommended: 512×512px`,
});

const describeBanner = () => ({
  assetType: CropAssetType.PROFILE_BANNER,
  name: t`Banner`,
  modes: t`Banner mode selection`,
  change: t`Change Banner`,
  remove: t`Remove Banner`,
  inherit: t`Show your global profile banner in this community`,
  custom: t`Upload a custom banner for this community`,
  unset: t`Show accent color only, ignoring your global profile`,
  hint: t`JPEG, PNG, GIF, WebP. Max 10MB. Minimum: 680×240px (17:6)`,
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
    void chooseImage(texts.assetType, {
      name: texts.name,
      onAnimatedRefused: isAvatar && !hasPremium ? offerAnimatedAvatars : undefined,
      onChosen: (upload) => onChange({ mode: "custom", upload }),
    });

  function setMode(mode: ImageMode) {
    onChange({ mode, upload: null });
    if (mode === "custom") choose();
  }

  const buttons = (isCustom || !isPerGuildProfile) && (
    <div className={styles.buttons}>
      <Button small fitContent name={kind} disabled={isPerGuildProfile && !hasPremium} onClick={choose}>
        {texts.change}
      </Button>
      {isCustom && (
        <Button small fitContent variant="secondary" onClick={() => setMode("inherit")}>
          {texts.remove}
        </Button>
      )}
    </div>
  );

  return (
    <div className={styles.field}>
      <p className={styles.label}>{texts.name}</p>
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
      {isFreeGlobal && !isAvatar ? (
        <OrvaniteUpsell>{t`Customize your profile with a static or animated banner image to make it stand out.`}</OrvaniteUpsell>
      ) : (
        <>
          {buttons}
          <p className={styles.hint}>
            {isFreeGlobal ? (
              <Trans>
                JPEG, PNG, WebP. Max 10MB. Recommended: 512×512px. Animated avatars (GIF) require <OrvaniteLink />.
              </Trans>
            ) : (
              texts.hint
            )}
          </p>
        </>
      )}
      {error && (
        <p role="alert" className={styles.error}>
          {error}
        </p>
      )}
    </div>
  );
});
