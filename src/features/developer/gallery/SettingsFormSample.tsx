/*
 * Shows a settings form whose text field and switch are both bound to one form object, so that
 * edits end up in `form.values`. Turning the switch on mounts a sidebar override, which displays
 * the name as it is being typed, before any submit.
 */
import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useSettingsForm } from "@/uikit/forms/useSettingsForm";
import { Switch } from "@/uikit/inputs/Switch";
import { TextField } from "@/uikit/inputs/TextField";
import { SettingsSidebarOverride } from "@/uikit/settings/SettingsSidebarOverride";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import styles from "./Gallery.module.css";

/** A form that only works within a settings dialog, which contains the save bar. */
export const SettingsFormSample = observer(function SettingsFormSample() {
  // The rule trims first, so a name of three spaces fails like an empty one.
  const form = useSettingsForm({
    saved: { name: "Moderators", hasOverride: false },
    rules: { name: (name) => !name.trim() && t`A name is required.` },
    // Nothing is sent: the promise resolves after 500 ms and never rejects.
    onSubmit: () => new Promise<void>((resolve) => setTimeout(resolve, 500)),
  });
  return (
    <SettingsTabSubsection title={t`Form with a save bar`}>
      <TextField label={t`Role name`} {...form.field("name")} />
      <Switch label={t`Replace the sidebar`} {...form.control("hasOverride")} />
      {form.values.hasOverride && (
        <SettingsSidebarOverride>
          <p className={styles.panel}>{form.values.name}</p>
        </SettingsSidebarOverride>
      )}
    </SettingsTabSubsection>
  );
});
