import { t } from "@lingui/core/macro";
import { DownloadSimpleIcon } from "@phosphor-icons/react/dist/csr/DownloadSimple";
import { observer } from "mobx-react-lite";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import type { KeybindCombo } from "@/core/keybinds/KeybindCombo";
import { KeybindStore } from "@/core/keybinds/KeybindStore";
import type { KeybindAction } from "@/core/keybinds/keybindCatalog";
import { getDefaultKeybindCombo } from "@/core/keybinds/keybindCatalog";
import { openExternalUrl } from "@/core/shell/NativeUtils";
import { isDesktopShell } from "@/core/shell/platformFlags";
import { Button } from "@/uikit/buttons/Button";
import { Switch } from "@/uikit/inputs/Switch";
import { KeybindRecorderButton } from "@/uikit/keybinds/KeybindRecorderButton";
import { classes } from "@/uikit/styles/classes";
import { describeKeybind } from "./describeKeybind";
import styles from "./KeybindsTab.module.css";

export const KeybindRow = observer(function KeybindRow({ action }: { action: KeybindAction }) {
  const { label: name, description } = describeKeybind(action);
  const { combo, allowGlobal } = KeybindStore.getByAction(action);
  const defaultCombo = getDefaultKeybindCombo(action);
  const save = (next: KeybindCombo) => KeybindStore.setKeybind(action, { ...next, global: combo.global });
  return (
    <div>
      <div className={styles.row}>
        <div className={styles.text}>
          <p className={styles.label}>{name}</p>
          {description && <p className={styles.description}>{description}</p>}
        </div>
        <KeybindRecorderButton
          action={name}
          value={combo}
          defaultValue={defaultCombo}
          onChange={save}
          onClear={() => save({ key: "", code: "", enabled: false })}
          onReset={() => save(defaultCombo)}
        />
      </div>
      {allowGlobal && (
        <div className={classes(styles.row, styles.global)}>
          <div className={styles.text}>
            <p className={styles.label}>{t`Global shortcut`}</p>
            <p className={styles.description}>{t`Run this shortcut even when Nembra is not focused.`}</p>
          </div>
          {isDesktopShell ? (
            <Switch
              ariaLabel={t`Use this shortcut system-wide`}
              value={combo.global ?? false}
              onChange={(isOn) => KeybindStore.toggleGlobal(action, isOn)}
            />
          ) : (
            <Button
              compact
              fitContent
              variant="secondary"
              title={t`Global shortcuts are available in the desktop app`}
              leftIcon={<DownloadSimpleIcon size={16} weight="bold" />}
              onClick={() => void openExternalUrl(`${RuntimeConfigStore.marketingEndpoint}/download`)}
            >
              {t`Get desktop app`}
            </Button>
          )}
        </div>
      )}
    </div>
  );
});
