/*
 * Lists each feature flag with its texts, its current override and the number of guilds it is
 * enabled for, and offers three buttons that change the override. A press writes true, false or
 * null to FeatureFlagOverridesStore, and the next render reads the value back from there, so the
 * component keeps no copy of its own. The observer wrapper lets MobX rerender it when observable
 * data it read changes.
 */
import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { ALL_FEATURE_FLAGS, type FeatureFlag } from "@/core/api/constants";
import { FeatureFlagOverridesStore } from "@/core/instance/FeatureFlagOverridesStore";
import { FeatureFlagStore } from "@/core/instance/FeatureFlagStore";
import { Button } from "@/uikit/buttons/Button";
import { SettingsTabContainer } from "@/uikit/settings/SettingsTabContainer";
import styles from "./Developer.module.css";

/**
 * A function, not a constant, so the Lingui macro translates in the locale active at render rather
 * than once at import. The Record type makes a missing flag a compile error, which is what lets
 * the rows index texts[flag] without a check.
 */
const describeFlags = (): Record<FeatureFlag, { name: string; description: string }> => ({
  message_scheduling: {
    name: t`Message Scheduling`,
    description: t`Allow users to schedule messages for future delivery.`,
  },
  expression_packs: {
    name: t`Expression Packs`,
    description: t`Allow users to create, install, and manage custom emoji and sticker packs.`,
  },
});

export const FeatureFlagsTab = observer(function FeatureFlagsTab() {
  const texts = describeFlags();
  // null is a choice in its own right, meaning no override. It must stay null, since the status
  // lookup uses strict equality and undefined would match no entry.
  const choices = [
    { value: true, action: t`Force on`, status: t`Forced on` },
    { value: false, action: t`Force off`, status: t`Forced off` },
    { value: null, action: t`Use API config`, status: t`Following API configuration` },
  ];

  return (
    <SettingsTabContainer
      title={t`Control whether unfinished features are visible during development.`}
      description={t`These toggles force the client to treat features as enabled or disabled without relying on the server configuration. They only affect your client experience and are shown to developers for testing.`}
    >
      <ul className={styles.rows}>
        {ALL_FEATURE_FLAGS.map((flag) => {
          // For example, true gives "Forced on" and highlights the first button. null finds its
          // status too but highlights nothing, because the variant test excludes it.
          const override = FeatureFlagOverridesStore.getOverride(flag);
          const guildCount = FeatureFlagStore.getGuildIdsForFlag(flag).length;
          return (
            <li key={flag} className={styles.row}>
              <div>
                <p className={styles.name}>{texts[flag].name}</p>
                <p>{texts[flag].description}</p>
                <p className={styles.hint}>
                  {choices.find(({ value }) => value === override)?.status} · {t`Enabled for ${guildCount} guild(s)`}
                </p>
              </div>
              <div className={styles.buttons}>
                {choices.map(({ value, action }) => (
                  <Button
                    key={action}
                    compact
                    fitContent
                    variant={value !== null && value === override ? "primary" : "secondary"}
                    onClick={() => FeatureFlagOverridesStore.setOverride(flag, value)}
                  >
                    {action}
                  </Button>
                ))}
              </div>
            </li>
          );
        })}
      </ul>
    </SettingsTabContainer>
  );
});
