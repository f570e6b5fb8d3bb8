/*
 * Renders the controls that override the account and premium state of the current user. The local
 * overrides are read from `DeveloperOptionsStore` and written through the helpers of
 * `updateDeveloperOption`, and the observer renders again when they change. The backend premium
 * switch takes another path: it shows the value of the user record and sends a profile update. The
 * scenario select applies a chosen scenario and keeps no selection.
 */
import { plural, t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { DeveloperOptionsStore } from "@/core/settings/DeveloperOptionsStore";
import { updateProfile } from "@/stores/users/accountActions";
import type { UserRecord } from "@/stores/users/UserRecord";
import { toastFailure } from "@/uikit/forms/toastFailure";
import { Switch } from "@/uikit/inputs/Switch";
import { Select } from "@/uikit/select/Select";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import { OptionSlider } from "./OptionSlider";
import { applyPremiumScenario, getPremiumScenarios } from "./premiumScenarios";
import { overrideSwitch, updateDeveloperOption } from "./updateDeveloperOption";

/**
 * The store uses `null` for "no override", while the select works with numbers, so -1 takes its
 * place there. It can't collide with a premium type, as those are the array indexes 0 to 2.
 */
const NO_OVERRIDE = -1;

/**
 * The premium type is read with `??`, not `||`, so a stored 0 (None) still counts as an override.
 * Choosing Lifetime stores 2, and choosing the actual type passes -1 and stores `null`.
 */
export const AccountPremiumOptions = observer(function AccountPremiumOptions({ user }: { user: UserRecord }) {
  // The select knows a scenario only by its index here, so the options and `onChange` must use the
  // same array: picking the third option applies `scenarios[2]`.
  const scenarios = getPremiumScenarios();
  // The position of a name becomes the stored number: None is 0, Subscription 1, Lifetime 2.
  // Reordering the names would change what a stored override means.
  const types = [t`None`, t`Subscription`, t`Lifetime`].map((name, value) => ({ value, label: name }));

  // The gift slider is mounted only while its override is truthy, so both `null` and `false` hide
  // it.
  return (
    <>
      <SettingsTabSubsection title={t`Account State Overrides`}>
        <Switch
          {...overrideSwitch("emailVerifiedOverride")}
          label={t`Email Verified Override`}
          description={t`Override email verification status`}
        />
        <Switch
          {...overrideSwitch("unclaimedAccountOverride")}
          label={t`Unclaimed Account Override`}
          description={t`Override unclaimed account status`}
        />
        <Switch
          {...overrideSwitch("hasUnreadGiftInventoryOverride", { unreadGiftInventoryCountOverride: null })}
          label={t`Unread Gift Inventory Override`}
          description={t`Override unread gift inventory status`}
        />
      </SettingsTabSubsection>
      {DeveloperOptionsStore.hasUnreadGiftInventoryOverride && (
        <OptionSlider
          name="unreadGiftInventoryCountOverride"
          title={t`Unread Gift Count`}
          description={t`Set the number of unread gifts in inventory.`}
          defaultValue={1}
          markers={[0, 10, 20, 30, 40, 50, 60, 70, 80, 90, 99]}
          step={1}
          formatValue={(count) => plural(count, { one: "# gift", other: "# gifts" })}
        />
      )}
      <SettingsTabSubsection title={t`Premium Type Override`}>
        <Select
          label={t`Override Premium Type`}
          options={[{ value: NO_OVERRIDE, label: t`Use Actual Premium Type` }, ...types]}
          value={DeveloperOptionsStore.premiumTypeOverride ?? NO_OVERRIDE}
          onChange={(type: number) => updateDeveloperOption("premiumTypeOverride", type === NO_OVERRIDE ? null : type)}
        />
        <Switch
          label={t`Backend Premium Override`}
          description={t`Toggle premium_enabled_override on the backend`}
          value={user.premiumEnabledOverride ?? false}
          onChange={(isOn) => void updateProfile({ premium_enabled_override: isOn }).catch(toastFailure)}
        />
        <Switch
          {...overrideSwitch("hasEverPurchasedOverride")}
          label={t`Has Ever Purchased Override`}
          description={t`Simulates having a Stripe customer ID (for testing purchase history access)`}
        />
      </SettingsTabSubsection>
      <SettingsTabSubsection title={t`Premium Subscription Scenarios`}>
        <Select
          label={t`Test Subscription State`}
          placeholder={t`Select a scenario to apply...`}
          options={scenarios.map((scenario, value) => ({ value, label: scenario.label }))}
          value={null}
          onChange={(index: number) => applyPremiumScenario(scenarios[index]!)}
        />
      </SettingsTabSubsection>
    </>
  );
});
