import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { formatMediumDate } from "@/core/util/DateUtils";
import type { UserRecord } from "@/stores/users/UserRecord";
import { Switch } from "@/uikit/inputs/Switch";
import { SettingsSection } from "@/uikit/settings/SettingsSection";
import type { BadgeValues } from "./profileValues";

interface PremiumBadgeSettingsProps {
  user: UserRecord;
  value: BadgeValues;
  onChange: (value: BadgeValues) => void;
}

export const PremiumBadgeSettings = observer(function PremiumBadgeSettings({
  user,
  value,
  onChange,
}: PremiumBadgeSettingsProps) {
  const { premiumSince, premiumLifetimeSequence } = user;
  const isHidden = value.premium_badge_hidden;
  const bind = (field: keyof BadgeValues) => ({
    value: value[field],
    onChange(isOn: boolean) {
      const next = { ...value, [field]: isOn };
      // The mask shows Lumenary, the lifetime plan, as a regular subscription. The Lumenary number would reveal it.
      if (next.premium_badge_masked) next.premium_badge_sequence_hidden = true;
      onChange(next);
    },
  });
  return (
    <SettingsSection
      id="badge-privacy"
      title={t`Orvanite Badge Privacy`}
      description={t`Control how your Orvanite badge is displayed to others`}
    >
      <Switch
        label={t`Hide Orvanite badge entirely`}
        description={t`Completely hide your Orvanite badge from other users`}
        {...bind("premium_badge_hidden")}
      />
      <Switch
        label={
          premiumSince
            ? t`Hide Orvanite purchase date (${{ date: formatMediumDate(premiumSince) }})`
            : t`Hide Orvanite purchase date`
        }
        description={t`Remove when you first bought Orvanite from your badge`}
        disabled={isHidden}
        {...bind("premium_badge_timestamp_hidden")}
      />
      {user.isLumenary && (
        <>
          <Switch
            label={t`Mask Lumenary as subscription`}
            description={t`Show your Lumenary as a regular subscription instead`}
            disabled={isHidden}
            {...bind("premium_badge_masked")}
          />
          <Switch
            label={
              premiumLifetimeSequence == null
                ? t`Hide Lumenary ID badge`
                : t`Hide Lumenary ID badge (#${premiumLifetimeSequence})`
            }
            description={t`Remove your Lumenary ID badge`}
            disabled={isHidden || value.premium_badge_masked}
            {...bind("premium_badge_sequence_hidden")}
          />
        </>
      )}
    </SettingsSection>
  );
});
