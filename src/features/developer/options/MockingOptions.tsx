/*
 * Renders the controls that make the client pretend to be in states that are hard to reach, such
 * as a verification barrier, slowmode, a gate or an incoming call. Selects, switches and sliders
 * write to `DeveloperOptionsStore` through shared helpers, and the values read back from it decide
 * which dependent controls are shown. The mock call is different: it is put straight into
 * `mockCall` and isn't a developer option.
 */
import { t } from "@lingui/core/macro";
import { runInAction } from "mobx";
import { observer } from "mobx-react-lite";
import { ChannelType } from "@/core/api/constants";
import { timestampToSnowflake } from "@/core/api/snowflake";
import { DeveloperOptionsStore } from "@/core/settings/DeveloperOptionsStore";
import { ChannelRecord } from "@/stores/channels/ChannelRecord";
import type { UserRecord } from "@/stores/users/UserRecord";
import { Button } from "@/uikit/buttons/Button";
import { Switch } from "@/uikit/inputs/Switch";
import { Select } from "@/uikit/select/Select";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import { mockCall } from "@/voice/calls/mockCall";
import styles from "../Developer.module.css";
import { OptionSlider } from "./OptionSlider";
import { RequiredActionMocks } from "./RequiredActionMocks";
import {
  optionSelect,
  optionSwitch,
  overrideSwitch,
  updateDeveloperOption,
  updateDeveloperOptions,
} from "./updateDeveloperOption";

/**
 * Builds a DM channel record in memory, with the user's own id as the only one in its list, and
 * sets it as the mock call. No channel is requested from the server here.
 */
function triggerMockIncomingCall({ id }: UserRecord) {
  // The id is made from the current time, so clicks at different milliseconds give different
  // channels. `runInAction` makes the write a MobX action, as it happens in a plain click handler.
  runInAction(() =>
    mockCall.set(new ChannelRecord({ id: timestampToSnowflake(Date.now()), type: ChannelType.DM }, [id])),
  );
}

/**
 * Rounds down: 10_000 gives 10, and 1999 would give 1. The slowmode slider moves in steps of 1000,
 * so its own values lose nothing.
 */
const toSeconds = (milliseconds: number) => Math.floor(milliseconds / 1000);

/**
 * The slowmode slider works in milliseconds and only its texts are in seconds: the marker 45_000
 * reads "45s". The Lumenary reset writes both of its options in one call. The `null` it stores for
 * the count means that no count is set, and `OptionSlider` then rests at its default of 100.
 */
export const MockingOptions = observer(function MockingOptions({ user }: { user: UserRecord }) {
  // Reading these during the render is what makes the observer show or hide the controls that
  // depend on them. The countdown appears for `account_too_new` and `not_member_long` only, the
  // slowmode slider while slowmode is forced, the Lumenary slider while sold out is not forced,
  // and the gift details while the mock gift is on.
  const {
    mockVerificationBarrier: barrier,
    mockSlowmodeActive,
    mockLumenarySoldOut,
    mockGiftInventory,
  } = DeveloperOptionsStore;
  // A pair of the value to store and its label, shared by the barrier select and both gate
  // selects. `as const` keeps "none" a literal type, where a plain array would widen it to
  // `string`. It is built inside the component so that the label is translated at render.
  const normal = ["none", t`None (Normal Behavior)`] as const;
  // The media gate uses these three choices as they are. The channel gate spreads them into a new
  // array and adds `consent_required`, which makes four. A choice added here shows up in both
  // selects.
  const gates = [normal, ["geo_restricted", t`Geo Restricted`], ["age_restricted", t`Age Restricted`]] as const;

  // A gift duration of 0 means lifetime, so it must not be treated as an unset value; the others
  // are months. The countdown choices are in milliseconds, so 300_000 is the entry for 5 minutes
  // and 0 means no timer. Clearing the attachment mocks stores a new empty object rather than
  // `null`.
  return (
    <>
      <SettingsTabSubsection title={t`Verification Barriers`}>
        <Select
          label={t`Mock Verification Barrier`}
          {...optionSelect("mockVerificationBarrier", [
            normal,
            ["unclaimed_account", t`Unclaimed Account`],
            ["unverified_email", t`Unverified Email`],
            ["account_too_new", t`Account Too New`],
            ["not_member_long", t`Not Member Long Enough`],
            ["no_phone", t`No Phone Number`],
            ["send_message_disabled", t`Send Message Disabled`],
          ])}
        />
        {(barrier === "account_too_new" || barrier === "not_member_long") && (
          <Select
            label={t`Countdown Timer`}
            {...optionSelect(
              "mockBarrierTimeRemaining",
              [
                [0, t`No Timer`],
                [10_000, t`10 seconds`],
                [30_000, t`30 seconds`],
                [60_000, t`1 minute`],
                [120_000, t`2 minutes`],
                [300_000, t`5 minutes`],
                [600_000, t`10 minutes`],
              ],
              300_000,
            )}
          />
        )}
      </SettingsTabSubsection>
      <SettingsTabSubsection title={t`Channel Permissions`}>
        <Switch
          {...optionSwitch("forceNoSendMessages")}
          label={t`Force No SEND_MESSAGES Permission`}
          description={t`Removes SEND_MESSAGES permission in all channels (disables textarea and all buttons)`}
        />
        <Switch
          {...optionSwitch("forceNoAttachFiles")}
          label={t`Force No ATTACH_FILES Permission`}
          description={t`Removes ATTACH_FILES permission in all channels (hides upload button)`}
        />
      </SettingsTabSubsection>
      <SettingsTabSubsection title={t`Attachments`}>
        <div className={styles.buttons}>
          <Button
            small
            fitContent
            variant="secondary"
            onClick={() => updateDeveloperOption("mockAttachmentStates", {})}
          >{t`Clear attachment mocks`}</Button>
        </div>
      </SettingsTabSubsection>
      <SettingsTabSubsection title={t`Voice Calls`}>
        <div className={styles.buttons}>
          <Button
            small
            fitContent
            variant="secondary"
            onClick={() => triggerMockIncomingCall(user)}
          >{t`Trigger Mock Incoming Call`}</Button>
        </div>
      </SettingsTabSubsection>
      <SettingsTabSubsection title={t`Slowmode`}>
        <Switch
          {...optionSwitch("mockSlowmodeActive")}
          label={t`Force Slowmode Active`}
          description={t`Forces slowmode to be active in all channels`}
        />
      </SettingsTabSubsection>
      {mockSlowmodeActive && (
        <OptionSlider
          name="mockSlowmodeRemaining"
          title={t`Slowmode Time Remaining (ms)`}
          description={t`Set how much time remains before the user can send another message.`}
          defaultValue={10_000}
          markers={[0, 5000, 10_000, 15_000, 20_000, 30_000, 45_000, 60_000]}
          step={1000}
          formatMarker={(value) => `${toSeconds(value)}s`}
          formatValue={(value) => t`${{ seconds: toSeconds(value) }} seconds`}
        />
      )}
      <SettingsTabSubsection title={t`Lumenary`}>
        <Switch
          {...optionSwitch("mockLumenarySoldOut")}
          label={t`Mock Lumenary Sold Out`}
          description={t`Force Lumenary to appear sold out`}
        />
        {!mockLumenarySoldOut && (
          <OptionSlider
            name="mockLumenaryRemaining"
            title={t`Mock Lumenary Remaining`}
            description={`${t`Set a fixed remaining count for Lumenary availability.`} ${t`Set to 0 to simulate sold out.`}`}
            defaultValue={100}
            markers={[0, 50, 100, 250, 500, 750, 1000]}
            step={10}
            formatValue={(count) => t`${count} remaining`}
          />
        )}
        <div className={styles.buttons}>
          <Button
            small
            fitContent
            variant="secondary"
            onClick={() => updateDeveloperOptions({ mockLumenarySoldOut: false, mockLumenaryRemaining: null })}
          >{t`Reset to Real Data`}</Button>
        </div>
      </SettingsTabSubsection>
      <RequiredActionMocks />
      <SettingsTabSubsection title={t`NSFW Gates`}>
        <Select
          label={t`Mock NSFW Channel Gate Reason`}
          description={t`Mock gate reason for blocking entire NSFW channels`}
          {...optionSelect("mockNSFWGateReason", [...gates, ["consent_required", t`Consent Required`]])}
        />
        <Select
          label={t`Mock NSFW Media Gate Reason`}
          description={t`Forces all media to NSFW and shows the selected blur overlay error state`}
          {...optionSelect("mockNSFWMediaGateReason", gates)}
        />
        <Switch
          {...optionSwitch("mockGeoBlocked")}
          label={t`Mock Geo Block Overlay`}
          description={t`Show the geo-blocked overlay (dismissible)`}
        />
      </SettingsTabSubsection>
      <SettingsTabSubsection title={t`Gift Inventory`}>
        <Switch
          {...overrideSwitch("mockGiftInventory", { mockGiftDurationMonths: 12, mockGiftRedeemed: null })}
          label={t`Mock Gift Inventory`}
          description={t`Show a mock gift code in your gift inventory for testing`}
        />
        {mockGiftInventory && (
          <>
            <Select
              label={t`Gift Duration`}
              description={t`How many months of Orvanite the mock gift provides`}
              {...optionSelect("mockGiftDurationMonths", [
                [1, t`1 Month`],
                [3, t`3 Months`],
                [6, t`6 Months`],
                [12, t`12 Months (1 Year)`],
                [0, t`Lifetime`],
              ])}
            />
            <Switch
              {...overrideSwitch("mockGiftRedeemed")}
              label={t`Mark as Redeemed`}
              description={t`Show the gift as already redeemed`}
            />
          </>
        )}
      </SettingsTabSubsection>
    </>
  );
});
