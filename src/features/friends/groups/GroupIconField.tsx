import { t } from "@lingui/core/macro";
import { PlusIcon } from "@phosphor-icons/react/dist/csr/Plus";
import { observer } from "mobx-react-lite";
import { useId } from "react";
import { getChannelIconUrl } from "@/core/api/imageUrls";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { Button } from "@/uikit/buttons/Button";
import { chooseIcon } from "@/uikit/crop/chooseIcon";
import { CropAssetType } from "@/uikit/crop/cropAssets";
import { keepFieldFocus } from "@/uikit/focus/fieldFocus";
import { FieldSet } from "@/uikit/inputs/FieldSet";
import styles from "./groups.module.css";

interface GroupIconFieldProps {
  channel: ChannelRecord;
  /** A data URL, null for no icon, undefined for the present one. */
  value: string | null | undefined;
  error?: string;
  onChange: (value: string | null) => void;
}

export const GroupIconField = observer(function GroupIconField({
  channel,
  value,
  error,
  onChange,
}: GroupIconFieldProps) {
  const id = useId();
  const url = value === undefined ? getChannelIconUrl(channel.id, channel.icon, 256) : value;
  return (
    <FieldSet id={id} label={t`Group Icon`} error={error} footer={t`JPEG, PNG, WebP. Max 10MB. Recommended: 512×512px`}>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: a press on a button inside doesn't end the typing */}
      <div className={styles.icon} onMouseDown={keepFieldFocus}>
        {url ? (
          <img src={url} alt="" className={styles.picture} />
        ) : (
          <span className={styles.picture}>
            <PlusIcon size={24} weight="bold" />
          </span>
        )}
        <Button
          compact
          fitContent
          variant="secondary"
          onClick={() => void chooseIcon(CropAssetType.CHANNEL_ICON, onChange)}
        >
          {url ? t`Change Icon` : t`Upload Icon`}
        </Button>
        {url && <Button compact fitContent variant="secondary" onClick={() => onChange(null)}>{t`Remove Icon`}</Button>}
      </div>
    </FieldSet>
  );
});
