/*
 * Lists the nagbars with buttons to force each one to show, force it to hide, or return it to its
 * actual state. A row finds its flags in `NagbarStore` through names built from the bar, and
 * `setOverride` writes them. The observer then renders the row again with a new hint and other
 * buttons enabled. The last button leaves the resetting of all bars to the store.
 */
import { t } from "@lingui/core/macro";
import { action } from "mobx";
import { observer } from "mobx-react-lite";
import { type ForceableBar, type NagbarFlag, NagbarStore } from "@/stores/nagbars/NagbarStore";
import { Button } from "@/uikit/buttons/Button";
import styles from "../Developer.module.css";

/**
 * What a row needs to know about its bar. A new nagbar needs an entry in `getControls` and
 * matching flags in the store.
 */
interface NagbarControl {
  /**
   * Completes the flag names: "GiftInventory" leads to `forceGiftInventory` and
   * `forceHideGiftInventory`.
   */
  bar: ForceableBar;
  name: string;
  /** Shown while the bar is neither forced nor dismissed. */
  actual: string;
  /**
   * The flag that records a dismissal of this bar. Left out for bars that have none to clear.
   */
  dismissal?: NagbarFlag;
}

/**
 * A function and not a constant, so that the texts are translated at render and not once when the
 * module loads.
 */
const getControls = (): NagbarControl[] => [
  { bar: "UnclaimedAccount", name: t`Unclaimed Account Nagbar`, actual: t`Using actual account state` },
  { bar: "EmailVerification", name: t`Email Verification Nagbar`, actual: t`Using actual verification state` },
  {
    bar: "DesktopNotification",
    name: t`Desktop Notification Nagbar`,
    actual: t`Currently showing`,
    dismissal: "desktopNotificationDismissed",
  },
  { bar: "PremiumGracePeriod", name: t`Premium Grace Period Nagbar`, actual: t`Using actual premium state` },
  { bar: "PremiumExpired", name: t`Premium Expired Nagbar`, actual: t`Using actual premium state` },
  {
    bar: "PremiumOnboarding",
    name: t`Premium Onboarding Nagbar`,
    actual: t`Using actual premium state`,
    dismissal: "premiumOnboardingDismissed",
  },
  {
    bar: "GiftInventory",
    name: t`Gift Inventory Nagbar`,
    actual: t`Using actual gift inventory state`,
    dismissal: "giftInventoryDismissed",
  },
  { bar: "InvitesDisabled", name: t`Invites Disabled Nagbar`, actual: t`Using actual state` },
];

/**
 * Both force flags are written each time, so that they can't both be on afterwards: "show" gives
 * true and false, "hide" gives false and true, `null` gives false twice. The action groups the
 * writes, so observers don't react to a state in between.
 */
const setOverride = action(({ bar, dismissal }: NagbarControl, override: "show" | "hide" | null) => {
  NagbarStore.setFlag(`force${bar}`, override === "show");
  NagbarStore.setFlag(`forceHide${bar}`, override === "hide");
  // Only the return to the actual state clears a dismissal. Without this, a dismissed bar would
  // keep its "Currently dismissed" hint after a click on "Use Actual". Forcing a bar leaves the
  // dismissal as it was.
  if (!override && dismissal) NagbarStore.setFlag(dismissal, false);
});

export const NagbarOverrides = observer(function NagbarOverrides() {
  return (
    <>
      <ul className={styles.rows}>
        {getControls().map((control) => {
          const isShown = NagbarStore[`force${control.bar}`];
          const isHidden = NagbarStore[`forceHide${control.bar}`];
          const isDismissed = control.dismissal && NagbarStore[control.dismissal];
          // The first match wins, so a bar that is both dismissed and forced to show reads "Force
          // enabled". The result also decides whether "Use Actual" can be clicked: with no flag
          // set it is falsy, the hint falls back to `control.actual` and the button is disabled.
          const override =
            (isShown && t`Force enabled`) || (isHidden && t`Force disabled`) || (isDismissed && t`Currently dismissed`);
          return (
            <li key={control.bar} className={styles.row}>
              <div>
                <p className={styles.name}>{control.name}</p>
                <p className={styles.hint}>{override || control.actual}</p>
              </div>
              <div className={styles.buttons}>
                <Button
                  compact
                  fitContent
                  variant="secondary"
                  disabled={!override}
                  onClick={() => setOverride(control, null)}
                >{t`Use Actual`}</Button>
                <Button
                  compact
                  fitContent
                  variant="secondary"
                  disabled={isShown}
                  onClick={() => setOverride(control, "show")}
                >{t`Force Show`}</Button>
                <Button
                  compact
                  fitContent
                  variant="secondary"
                  disabled={isHidden}
                  onClick={() => setOverride(control, "hide")}
                >{t`Force Hide`}</Button>
              </div>
            </li>
          );
        })}
      </ul>
      <div className={styles.buttons}>
        <Button
          small
          fitContent
          variant="secondary"
          onClick={() => NagbarStore.resetAll()}
        >{t`Reset All Nagbars`}</Button>
      </div>
    </>
  );
});
