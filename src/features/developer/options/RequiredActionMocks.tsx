/*
 * Renders the settings for a preview of the required actions overlay, and the button that opens
 * it. The selects and switches write developer options, and the button passes no arguments, so the
 * choices aren't handed over here. The chosen variant and tab decide which of the further selects
 * are shown.
 */
import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { DeveloperOptionsStore } from "@/core/settings/DeveloperOptionsStore";
import { openRequiredActionMock } from "@/open/security";
import { Button } from "@/uikit/buttons/Button";
import { Switch } from "@/uikit/inputs/Switch";
import { Select } from "@/uikit/select/Select";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import styles from "../Developer.module.css";
import { optionSelect, optionSwitch } from "./updateDeveloperOption";

export const RequiredActionMocks = observer(function RequiredActionMocks() {
  const { mockRequiredActionsMode: mode, mockRequiredActionsSelectedTab: tab } = DeveloperOptionsStore;
  // Only the combined variant offers both methods, so only there does a default tab make sense.
  const hasTabs = mode === "email_or_phone";
  // Serves twice: as the first two variants, to which `email_or_phone` is added, and as the tabs.
  // The values of both options therefore have to stay the same words.
  const methods = [
    ["email", t`Email`],
    ["phone", t`Phone`],
  ] as const;

  // The phone step depends on the method that will be seen first. With `email_or_phone` that is
  // the selected tab, otherwise the variant itself. A stored tab of "phone" therefore doesn't show
  // the step while the variant is "email".
  return (
    <SettingsTabSubsection title={t`Required Actions`}>
      <Select
        label={t`Mock Variant`}
        description={t`Choose which variant to preview`}
        {...optionSelect("mockRequiredActionsMode", [...methods, ["email_or_phone", t`Email or Phone`]])}
      />
      <div className={styles.buttons}>
        <Button small fitContent onClick={() => void openRequiredActionMock()}>{t`Open Overlay`}</Button>
      </div>
      {hasTabs && (
        <Select
          label={t`Default Tab`}
          description={t`Which tab is selected when the overlay opens`}
          {...optionSelect("mockRequiredActionsSelectedTab", methods)}
        />
      )}
      {(hasTabs ? tab : mode) === "phone" && (
        <Select
          label={t`Phone Step`}
          description={t`Pick which phone step to show`}
          {...optionSelect("mockRequiredActionsPhoneStep", [
            ["phone", t`Enter Phone`],
            ["code", t`Enter Code`],
          ])}
        />
      )}
      <Switch
        {...optionSwitch("mockRequiredActionsReverify")}
        label={t`Use Reverification Text`}
        description={t`Swap text to reverify variants`}
      />
      <Switch
        {...optionSwitch("mockRequiredActionsResending")}
        label={t`Resend Button Loading`}
        description={t`Force the email resend button into a loading state`}
      />
      <Select
        label={t`Resend Outcome`}
        description={t`Toast shown when clicking resend in mock mode`}
        {...optionSelect("mockRequiredActionsResendOutcome", [
          ["success", t`Success`],
          ["rate_limited", t`Rate Limited`],
          ["server_error", t`Server Error`],
        ])}
      />
    </SettingsTabSubsection>
  );
});
