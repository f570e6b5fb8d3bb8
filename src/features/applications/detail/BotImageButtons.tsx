import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { Button } from "@/uikit/buttons/Button";
import { chooseImage } from "@/uikit/crop/chooseImage";
import { CropAssetType } from "@/uikit/crop/cropAssets";
import styles from "../Applications.module.css";
import type { ApplicationFormState } from "./useApplicationForm";

interface BotImageButtonsProps {
  kind: "avatar" | "banner";
  hasImage: boolean;
  form: ApplicationFormState;
}

export const BotImageButtons = observer(function BotImageButtons({ kind, hasImage, form }: BotImageButtonsProps) {
  const { assetType, name, change, remove, hint } = {
    avatar: {
      assetType: CropAssetType.AVATAR,
      name: t`Avatar`,
      change: t`Change Avatar`,
      remove: t`Remove Avatar`,
      hint: t`JPEG, PNG, GIF, WebP. Max 10MB. Recommended: 512×512px`,
    },
    banner: {
      assetType: CropAssetType.PROFILE_BANNER,
      name: t`Banner`,
      change: t`Change Banner`,
      remove: t`Remove Banner`,
      hint: t`JPEG, PNG, GIF, WebP. Max 10MB. Minimum: 680×240px (17:6)`,
    },
  }[kind];
  const { onChange } = form.control(kind);
  const error = form.getError(kind);

  return (
    <div className={styles.field}>
      <p className={styles.label}>{name}</p>
      <div className={styles.toolbar}>
        <Button small fitContent name={kind} onClick={() => void chooseImage(assetType, { name, onChosen: onChange })}>
          {change}
        </Button>
        {hasImage && (
          <Button small fitContent variant="secondary" onClick={() => onChange(null)}>
            {remove}
          </Button>
        )}
      </div>
      <p className={styles.hint}>{hint}</p>
      {error && (
        <p role="alert" className={styles.error}>
          {error}
        </p>
      )}
    </div>
  );
});
