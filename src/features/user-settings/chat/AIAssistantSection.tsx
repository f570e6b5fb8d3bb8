import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import {
  AccessibilityStore,
  DEFAULT_OPENROUTER_MODEL,
  OPENROUTER_MODEL_PRESETS,
} from "@/core/settings/AccessibilityStore";
import { Button } from "@/uikit/buttons/Button";
import { TextField } from "@/uikit/inputs/TextField";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import styles from "./AIAssistantSection.module.css";

/** The user's own key for the /ai command, and its model. Both stay on this device. */
export const AIAssistantSection = observer(function AIAssistantSection() {
  const { openRouterApiKey, updateSettings } = AccessibilityStore;
  const model = AccessibilityStore.openRouterModel || DEFAULT_OPENROUTER_MODEL;
  // The store doesn't accept an empty name, so the field keeps its own text while the user types.
  const [typedModel, setTypedModel] = useState<string>();
  return (
    <SettingsTabSubsection
      title={t`AI Assistant`}
      description={t`Configure /ai command provider settings for this device.`}
    >
      <div className={styles.fields}>
        <TextField
          type="password"
          label={t`OpenRouter API Key`}
          placeholder="sk-or-v1-…"
          // Without this value, the browser would fill in the account's password, and /ai would send it to OpenRouter.
          autoComplete="new-password"
          footer={openRouterApiKey.trim() ? t`Stored locally on this device.` : t`Required to execute /ai commands.`}
          value={openRouterApiKey}
          onChange={(event) => updateSettings({ openRouterApiKey: event.target.value })}
        />
        <TextField
          label={t`OpenRouter Model`}
          placeholder={DEFAULT_OPENROUTER_MODEL}
          autoComplete="off"
          spellCheck={false}
          footer={t`Example: openai/gpt-4o-mini, anthropic/claude-3.5-haiku`}
          value={typedModel ?? model}
          onChange={(event) => {
            setTypedModel(event.target.value);
            updateSettings({ openRouterModel: event.target.value });
          }}
          onBlur={() => setTypedModel(undefined)}
        />
        <div className={styles.models}>
          {OPENROUTER_MODEL_PRESETS.map((preset) => (
            <Button
              key={preset}
              small
              fitContent
              variant={preset === model ? "primary" : "secondary"}
              aria-pressed={preset === model}
              onClick={() => updateSettings({ openRouterModel: preset })}
            >
              {preset}
            </Button>
          ))}
        </div>
        <p className={styles.hint}>{t`Use /ai <prompt> in chat to generate text with the selected model.`}</p>
      </div>
    </SettingsTabSubsection>
  );
});
