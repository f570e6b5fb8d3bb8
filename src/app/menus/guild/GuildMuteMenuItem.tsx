import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { saveGuildSettings } from "@/stores/notifications/guildSettingsActions";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { MuteMenuItem } from "../items/MuteMenuItem";

export const GuildMuteMenuItem = observer(function GuildMuteMenuItem({ guildId }: { guildId: Id }) {
  return (
    <MuteMenuItem
      labels={{ mute: t`Mute Community`, unmute: t`Unmute Community` }}
      current={UserGuildSettingsStore.getSettings(guildId)}
      onChange={(mute) => saveGuildSettings(guildId, mute, { persistImmediately: true })}
    />
  );
});
