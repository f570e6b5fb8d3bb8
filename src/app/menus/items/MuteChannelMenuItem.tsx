import { t } from "@lingui/core/macro";
import { BellSlashIcon } from "@phosphor-icons/react/dist/csr/BellSlash";
import { observer } from "mobx-react-lite";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import {
  buildMuteConfig,
  getMuteDurationOptions,
  persistChannelOverride,
} from "@/stores/notifications/guildSettingsActions";
import { getMuteStatusLabel } from "@/stores/notifications/notificationLabels";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { useIsMenuSheet } from "@/uikit/menus/MenuContext";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { MenuItemSubmenu } from "@/uikit/menus/MenuItemSubmenu";

function getLabels(channel: ChannelRecord, isSheet: boolean) {
  if (!channel.isPrivate()) return { mute: t`Mute Channel`, unmute: t`Unmute Channel` };
  if (isSheet) return { mute: t`Mute Conversation`, unmute: t`Unmute Conversation` };
  const displayLabel = (channel.isDM() ? "@" : "") + getChannelDisplayName(channel);
  return { mute: t`Mute ${displayLabel}`, unmute: t`Unmute ${displayLabel}` };
}

/** Mutes a community's channel or a conversation for a chosen time, or ends that. */
export const MuteChannelMenuItem = observer(function MuteChannelMenuItem({ channel }: { channel: ChannelRecord }) {
  const isSheet = useIsMenuSheet();
  const labels = getLabels(channel, isSheet);
  const guildId = channel.guildId ?? null;
  const override = UserGuildSettingsStore.getChannelOverride(guildId, channel.id);
  const icon = <BellSlashIcon weight="fill" />;
  const save = (muted: boolean, duration: number | null = null) =>
    persistChannelOverride(
      guildId,
      channel.id,
      { muted, mute_config: buildMuteConfig(duration) },
      { persistImmediately: true },
    );

  if (override?.muted) {
    return (
      <MenuItem icon={icon} hint={getMuteStatusLabel(true, override.mute_config)} onClick={() => save(false)}>
        {labels.unmute}
      </MenuItem>
    );
  }
  return (
    <MenuItemSubmenu
      icon={icon}
      label={labels.mute}
      onTriggerSelect={isSheet ? undefined : () => save(true)}
      render={() =>
        getMuteDurationOptions().map(({ label, value }) => (
          <MenuItem key={value} onClick={() => save(true, value)}>
            {label}
          </MenuItem>
        ))
      }
    />
  );
});
