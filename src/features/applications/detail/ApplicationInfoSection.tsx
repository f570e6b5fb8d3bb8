import { t } from "@lingui/core/macro";
import { XIcon } from "@phosphor-icons/react/dist/csr/X";
import { observer } from "mobx-react-lite";
import { Button } from "@/uikit/buttons/Button";
import { Switch } from "@/uikit/inputs/Switch";
import { TextField } from "@/uikit/inputs/TextField";
import { SettingsSection } from "@/uikit/settings/SettingsSection";
import styles from "../Applications.module.css";
import type { ApplicationFormState } from "./useApplicationForm";

export const ApplicationInfoSection = observer(function ApplicationInfoSection({
  form,
}: {
  form: ApplicationFormState;
}) {
  const { value: uris, onChange: setUris } = form.control("redirect_uris");
  const error = form.getError("redirect_uris");

  return (
    <SettingsSection
      id="information"
      title={t`Application information`}
      description={t`Basic settings and allowed redirect URIs.`}
    >
      <TextField
        {...form.field("name")}
        label={t`Application Name`}
        placeholder={t`My Application`}
        maxLength={100}
        required
      />
      <Switch
        {...form.control("bot_public")}
        label={t`Public bot`}
        description={t`Allow anyone to invite this bot to their communities.`}
      />
      <div className={styles.field}>
        {uris.map((uri, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a row has no id, and its text changes while the user types
          <div key={index} className={styles.withButton}>
            <TextField
              name="redirect_uris"
              label={index === 0 ? t`Redirect URIs` : undefined}
              aria-label={index === 0 ? undefined : t`Redirect URIs`}
              placeholder="https://example.com/callback"
              inputMode="url"
              dir="ltr"
              value={uri}
              onChange={(event) => setUris(uris.with(index, event.target.value))}
            />
            <Button
              small
              square
              variant="secondary"
              icon={<XIcon size={16} weight="bold" />}
              aria-label={t`Remove redirect URI`}
              disabled={index === 0}
              onClick={() => setUris(uris.toSpliced(index, 1))}
            />
          </div>
        ))}
        {error && (
          <p role="alert" className={styles.error}>
            {error}
          </p>
        )}
        <div>
          <Button compact fitContent onClick={() => setUris([...uris, ""])}>{t`Add redirect`}</Button>
        </div>
      </div>
    </SettingsSection>
  );
});
