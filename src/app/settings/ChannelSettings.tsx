import type { Id } from "@/core/wire/common";
import { ChannelSettingsModal } from "@/features/community-settings/channel/ChannelSettingsModal";
import { getChannelSettingsTabs } from "./channelSettingsTabs";

export function ChannelSettings(props: { channelId: Id; initialTab?: string }) {
  return <ChannelSettingsModal {...props} tabs={getChannelSettingsTabs(props.channelId)} />;
}
