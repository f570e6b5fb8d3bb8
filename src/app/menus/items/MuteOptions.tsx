import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { MuteConfig } from "@/core/wire/settings";
import { buildMuteConfig, getMuteDurationOptions } from "@/stores/notifications/guildSettingsActions";
import { getMuteStatusLabel } from "@/stores/notifications/notificationLabels";
import { MenuItem } from "@/uikit/menus/MenuItem";

interface Mute {
  muted: boolean;
  mute_config: MuteConfig | null;
}

export interface MuteOptionsProps {
  current: Mute | undefined;
  onChange: (next: Mute) => void;
}

/** The durations of a mute, or the way out of a running one. */
export const MuteOptions = observer(function MuteOptions({ current, onChange }: MuteOptionsProps) {
  const mutedText = current && getMuteStatusLabel(current.muted, current.mute_config);
  if (mutedText) {
    return (
      <MenuItem hint={t`Currently: ${mutedText}`} onClick={() => onChange({ muted: false, mute_config: null })}>
        {t({ message: "Unmute", context: "notifications" })}
      </MenuItem>
    );
  }
  return getMuteDurationOptions().map(({ label, value }) => (
    <MenuItem key={value} onClick={() => onChange({ muted: true, mute_config: buildMuteConfig(value) })}>
      {label}
    </MenuItem>
  ));
});
