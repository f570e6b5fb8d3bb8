import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { useId, useState } from "react";
import { Button } from "@/uikit/buttons/Button";
import { chooseImage } from "@/uikit/crop/chooseImage";
import { FieldError } from "@/uikit/forms/FieldError";
import fields from "../Fields.module.css";
import styles from "./Branding.module.css";
import { getImageFields } from "./getImageFields";
import type { ImageFieldName, OverviewProps } from "./useOverviewForm";

interface GuildImageFieldProps extends OverviewProps {
  field: ImageFieldName;
  preview: ReactNode;
}

export const GuildImageField = observer(function GuildImageField({
  guild,
  form,
  field,
  preview,
}: GuildImageFieldProps) {
  const headingId = useId();
  const [isReading, setIsReading] = useState(false);
  const { assetType, isSaved, heading, uploadText, description, ...checks } = getImageFields(guild)[field];
  const value = form.values[field];
  const upload = () =>
    chooseImage(assetType, {
      ...checks,
      onReading: setIsReading,
      onChosen: (dataUrl) => form.setValue(field, dataUrl),
    });
  return (
    <fieldset aria-labelledby={headingId} className={field === "icon" ? styles.iconRow : styles.row}>
      <div className={fields.field}>
        <h4 id={headingId} className={fields.label}>
          {heading}
        </h4>
        <div className={fields.buttons}>
          <Button compact submitting={isReading} onClick={() => void upload()}>
            {uploadText}
          </Button>
          {(value === undefined ? isSaved : value !== null) && (
            <Button
              compact
              variant="secondary"
              disabled={isReading}
              onClick={() => form.setValue(field, isSaved ? null : undefined)}
            >
              {t`Remove`}
            </Button>
          )}
        </div>
        <p className={fields.note}>{description}</p>
        <FieldError error={form.getError(field)} />
      </div>
      {preview}
    </fieldset>
  );
});
