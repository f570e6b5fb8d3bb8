import { t } from "@lingui/core/macro";
import { type MouseEvent, useRef } from "react";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { openVoiceLobby } from "@/open/navigation";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { UserStore } from "@/stores/users/UserStore";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";

const DOUBLE_CLICK_MS = 500;

function findRefusal({ guildId }: ChannelRecord): { refusal?: string; isDisabled?: boolean } {
  const user = UserStore.currentUser;
  if (GuildMemberStore.isUserTimedOut(guildId, user?.id))
    return { refusal: t`You can't join while you're on timeout.` };
  if (user?.isClaimed() || GuildStore.getGuild(guildId)?.isOwner(user?.id)) return {};
  return { refusal: t`Claim your account to join this voice channel.`, isDisabled: true };
}

/** Makes a voice channel's link join it, or open its lobby on phones. Otherwise the link opens the channel's page. */
export function useVoiceChannelRow(channel: ChannelRecord) {
  const lastClickAt = useRef(Number.NEGATIVE_INFINITY);
  if (!channel.isGuildVoice()) return undefined;
  const { refusal, isDisabled } = findRefusal(channel);

  function handleClick(event: MouseEvent) {
    const isSecondClick = event.timeStamp - lastClickAt.current < DOUBLE_CLICK_MS;
    lastClickAt.current = event.timeStamp;
    const isJoining =
      MediaEngineFacade.channelId !== channel.id &&
      (isSecondClick || !AccessibilityStore.voiceChannelJoinRequiresDoubleClick);

    if (event.ctrlKey || event.metaKey) return;
    if (refusal) ToastStore.error(refusal);
    else if (MobileLayoutStore.enabled) void openVoiceLobby({ channelId: channel.id });
    else if (isJoining) void MediaEngineFacade.connectToVoiceChannel(channel.guildId ?? null, channel.id);
    else return;
    event.preventDefault();
  }

  return {
    refusal,
    isDisabled,
    handlers: { onMouseEnter: MediaEngineFacade.preload, onFocus: MediaEngineFacade.preload, onClick: handleClick },
  };
}
