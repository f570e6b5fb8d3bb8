import { t } from "@lingui/core/macro";
import { BellSlashIcon } from "@phosphor-icons/react/dist/csr/BellSlash";
import { CheckIcon } from "@phosphor-icons/react/dist/csr/Check";
import { observer } from "mobx-react-lite";
import { useRef } from "react";
import type { MuteConfig } from "@/core/wire/settings";
import { buildMuteConfig, getMuteDurationOptions } from "@/stores/notifications/muteDurations";
import { getMuteStatusLabel } from "@/stores/notifications/notificationLabels";
import { useIsPresent } from "@/uikit/layout/Presence";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import styles from "./MuteSheetItems.module.css";

interface Mute {
  muted: boolean;
  mute_config: MuteConfig | null;
}

export interface MuteProps {
  current: Mute | undefined;
  onChange: (next: Mute) => void;
}

interface MuteSheetItemsProps extends MuteProps {
  close: () => void;
}

/** The content of a phone's mute sheet: the durations or, during a mute, its end and an "Unmute" entry. */
export const MuteSheetItems = observer(function MuteSheetItems({ current, onChange, close }: MuteSheetItemsProps) {
  // While the sheet closes, it shows the old state, so that its height doesn't change.
  const isPresent = useIsPresent();
  const shown = useRef(current);
  if (isPresent) shown.current = current;

  function save(mute: Mute) {
    onChange(mute);
    close();
  }

  const { muted = false, mute_config: config } = shown.current ?? {};
  const mutedText = getMuteStatusLabel(muted, config);
  if (mutedText) {
    return (
      <>
        <p className={styles.notice}>
          <BellSlashIcon size={20} weight="fill" aria-hidden />
          {t`Currently: ${mutedText}`}
        </p>
        <MenuGroup>
          <MenuItem closeOnSelect={false} onClick={() => save({ muted: false, mute_config: null })}>
            {t({ message: "Unmute", context: "notifications" })}
          </MenuItem>
        </MenuGroup>
      </>
    );
  }
  return (
    <MenuGroup>
      {getMuteDurationOptions().map(({ label, value }) => (
        <MenuItem
          key={value}
          closeOnSelect={false}
          // The duration of a mute that has just expired is still marked.
          trailing={muted && value === (config?.selected_time_window ?? null) && <CheckIcon size={20} weight="bold" />}
          onClick={() => save({ muted: true, mute_config: buildMuteConfig(value) })}
        >
          {label}
        </MenuItem>
      ))}
    </MenuGroup>
  );
});
