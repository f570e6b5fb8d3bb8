import { t } from "@lingui/core/macro";
import { type MouseEvent, useRef } from "react";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { openVoiceLobby } from "@/open/navigation";
import { isForBrowser } from "@/router/RouterProvider";
import { RouterSync } from "@/router/RouterSync";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { getJoiningBarrier } from "@/stores/channels/getJoiningBarrier";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";

const DOUBLE_CLICK_MS = 500;

function findRefusal(channel: ChannelRecord): string | undefined {
  const barrier = getJoiningBarrier(channel);
  if (barrier === "VOICE_MEMBER_TIMED_OUT") return t`You can't join while you're on timeout.`;
  if (barrier === "VOICE_UNCLAIMED_ACCOUNT") return t`Claim your account to join this voice channel.`;
  return barrier && t`You don't have permission to join this voice channel.`;
}

/**
 * Returns handlers with which a click on a voice channel joins it, or opens its lobby on phones. A click that doesn't
 * join opens the channel's page or, if the user may not join, shows the reason. Returns undefined for other channels.
 */
export function useVoiceChannelRow(channel: ChannelRecord) {
  const lastClickAt = useRef(Number.NEGATIVE_INFINITY);
  if (!channel.isGuildVoice()) return undefined;
  // A user who is already in the channel may stay, and open its page.
  const refusal = MediaEngineFacade.channelId === channel.id ? undefined : findRefusal(channel);

  function handleClick(event: MouseEvent) {
    const isSecondClick = event.timeStamp - lastClickAt.current < DOUBLE_CLICK_MS;
    lastClickAt.current = event.timeStamp;
    const isJoining =
      MediaEngineFacade.channelId !== channel.id &&
      (isSecondClick || !AccessibilityStore.voiceChannelJoinRequiresDoubleClick);

    if (isForBrowser(event)) return;
    if (refusal) ToastStore.error(refusal);
    else if (MobileLayoutStore.enabled) void openVoiceLobby({ channelId: channel.id });
    else if (isJoining) {
      void MediaEngineFacade.connectToVoiceChannel(channel.guildId ?? null, channel.id);
      // Another voice channel's page would still offer to join that channel, so the joined channel's page replaces it.
      if (ChannelStore.getChannel(RouterSync.channelId)?.isGuildVoice()) return;
    } else return;
    event.preventDefault();
  }

  return {
    refusal,
    handlers: { onMouseEnter: MediaEngineFacade.preload, onFocus: MediaEngineFacade.preload, onClick: handleClick },
  };
}
