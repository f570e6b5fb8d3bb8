import { type MouseEvent, useRef } from "react";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";

const DOUBLE_CLICK_MS = 500;

/** Makes a voice channel's link join it. Where a click doesn't join, the link opens the channel's page. */
export function useVoiceChannelRow(channel: ChannelRecord) {
  const lastClickAt = useRef(Number.NEGATIVE_INFINITY);
  if (!channel.isGuildVoice()) return undefined;

  return {
    onMouseEnter: MediaEngineFacade.preload,
    onFocus: MediaEngineFacade.preload,
    onClick(event: MouseEvent) {
      const isSecondClick = event.timeStamp - lastClickAt.current < DOUBLE_CLICK_MS;
      lastClickAt.current = event.timeStamp;
      if (MobileLayoutStore.enabled || MediaEngineFacade.channelId === channel.id || event.ctrlKey || event.metaKey)
        return;
      if (AccessibilityStore.voiceChannelJoinRequiresDoubleClick && !isSecondClick) return;
      event.preventDefault();
      void MediaEngineFacade.connectToVoiceChannel(channel.guildId ?? null, channel.id);
    },
  };
}
