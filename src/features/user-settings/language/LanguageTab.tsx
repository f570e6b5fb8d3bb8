import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { PublicEnv } from "@/core/instance/PublicEnv";
import { SettingsSection } from "@/uikit/settings/SettingsSection";
import { SettingsTabContainer } from "@/uikit/settings/SettingsTabContainer";
import { LanguagePicker } from "./LanguagePicker";
import styles from "./LanguageTab.module.css";
import { TimeFormatSettings } from "./TimeFormatSettings";

export const LanguageTab = observer(function LanguageTab() {
  const address = PublicEnv.PUBLIC_TRANSLATION_CONTACT;
  return (
    <SettingsTabContainer>
      <SettingsSection
        id="time-format"
        title={t`Time Format`}
        description={t`Choose how times are displayed throughout the app.`}
      >
        <TimeFormatSettings />
      </SettingsSection>
      <SettingsSection
        id="language"
        title={t`Language Settings`}
        description={t`Choose your preferred language for the interface.`}
      >
        <LanguagePicker />
        <p className={styles.notice}>
          <Trans>
            All translations are currently LLM-generated with minimal human revision. We'd love to get real people to
            help us localize Nembra into your language! To do so, send an email to{" "}
            <a href={`mailto:${address}`}>{address}</a> and we'll be happy to accept your contributions.
          </Trans>
        </p>
      </SettingsSection>
    </SettingsTabContainer>
  );
});
