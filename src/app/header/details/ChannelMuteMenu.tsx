import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import {
  buildMuteConfig,
  getMuteDurationOptions,
  persistChannelOverride,
} from "@/stores/notifications/guildSettingsActions";
import { getMuteStatusLabel } from "@/stores/notifications/notificationLabels";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";

/** The mute durations, or the way out of a running mute. */
export const ChannelMuteMenu = observer(function ChannelMuteMenu({ channel }: { channel: ChannelRecord }) {
  const guildId = channel.guildId ?? null;
  const override = UserGuildSettingsStore.getChannelOverride(guildId, channel.id);
  const mutedText = getMuteStatusLabel(override?.muted ?? false, override?.mute_config);
  const save = (muted: boolean, duration: number | null) =>
    persistChannelOverride(
      guildId,
      channel.id,
      { muted, mute_config: buildMuteConfig(duration) },
      { persistImmediately: true },
    );
  return (
    <MenuGroup>
      {mutedText ? (
        <MenuItem hint={t`Currently: ${mutedText}`} onClick={() => save(false, null)}>
          {t({ message: "Unmute", context: "notifications" })}
        </MenuItem>
      ) : (
        getMuteDurationOptions().map(({ label, value }) => (
          <MenuItem key={value} onClick={() => save(true, value)}>
            {label}
          </MenuItem>
        ))
      )}
    </MenuGroup>
  );
});
