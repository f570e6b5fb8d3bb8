import type { Id } from "@/core/wire/common";
import { GuildSettingsModal } from "@/features/community-settings/GuildSettingsModal";
import { getGuildSettingsTabs } from "./guildSettingsTabs";

export function GuildSettings(props: { guildId: Id; initialTab?: string }) {
  return <GuildSettingsModal {...props} tabs={getGuildSettingsTabs(props.guildId)} />;
}
