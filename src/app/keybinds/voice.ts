import { t } from "@lingui/core/macro";
import { reaction } from "mobx";
import { KeybindStore } from "@/core/keybinds/KeybindStore";
import type { Id } from "@/core/wire/common";
import { answerCall } from "@/features/voice/incoming/answerCall";
import { RouterSync } from "@/router/RouterSync";
import { transitionTo } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import type { KeybindHandler, KeybindHandlers } from "@/uikit/keybinds/KeybindManager";
import { openAlert } from "@/uikit/modals/dialogs";
import { showNoticeUntil } from "@/uikit/toasts/showNoticeUntil";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { rejectCall, startCall } from "@/voice/calls/CallActionCreators";
import { canCallIn } from "@/voice/calls/canCall";
import { getRingingChannelIds } from "@/voice/calls/getChannelCallState";
import { describeMute } from "@/voice/describeAudioControls";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";
import { LocalVoiceStateStore } from "@/voice/state/LocalVoiceStateStore";
import { toggleSelfDeaf, toggleSelfMute } from "@/voice/VoiceStateActionCreators";
import { toggleCamera, toggleScreenShareWithoutSettings } from "@/voice/videoToggles";

const explain = (title: string, message: string, isSettled: () => boolean) =>
  void openAlert({ title, message, buttonText: t`Okay`, isSettled });
const hasRoom = () => MediaEngineFacade.room !== null;

function getCallableChannel() {
  const channel = ChannelStore.getChannel(RouterSync.channelId);
  return channel && canCallIn(channel) ? channel : undefined;
}

const openJoinedChannel: KeybindHandler = {
  when: () => MediaEngineFacade.channelId !== null,
  run() {
    const { guildId, channelId } = MediaEngineFacade;
    if (channelId) transitionTo(Routes.channel({ id: channelId, guildId }));
  },
};

/** Keys pressed within this time after a call begins to ring were meant for the page. */
const NOTICING_MS = 500;
let ringingSince = 0;
reaction(
  () => getRingingChannelIds()[0],
  () => {
    ringingSince = performance.now();
  },
);

const onRingingCall = (act: (channelId: Id) => void): KeybindHandler => ({
  when: () => getRingingChannelIds().length > 0 && performance.now() - ringingSince > NOTICING_MS,
  run: () => getRingingChannelIds().slice(0, 1).forEach(act),
});

/** Push-to-talk is missing here, because its key is held: `pushToTalk.ts` handles it. */
export const voiceKeybindHandlers: KeybindHandlers = {
  toggle_mute: {
    overLayers: true,
    run() {
      const { isLocked, label } = describeMute();
      if (LocalVoiceStateStore.isGuildMuted)
        explain(
          t`Community Muted`,
          t`You cannot unmute yourself because you have been muted by a moderator.`,
          () => !LocalVoiceStateStore.isGuildMuted,
        );
      else if (isLocked) showNoticeUntil(() => !describeMute().isLocked, label);
      else void toggleSelfMute();
    },
  },
  toggle_deafen: {
    overLayers: true,
    run: () =>
      LocalVoiceStateStore.isGuildDeafened
        ? explain(
            t`Community Deafened`,
            t`You cannot undeafen yourself because you have been deafened by a moderator.`,
            () => !LocalVoiceStateStore.isGuildDeafened,
          )
        : toggleSelfDeaf(),
  },
  toggle_video: {
    overLayers: true,
    when: hasRoom,
    run: toggleCamera,
  },
  toggle_screen_share: {
    overLayers: true,
    when: hasRoom,
    run: toggleScreenShareWithoutSettings,
  },
  toggle_push_to_talk_mode: {
    overLayers: true,
    run() {
      KeybindStore.setTransmitMode(KeybindStore.isPushToTalkEnabled() ? "voice_activity" : "push_to_talk");
      if (!KeybindStore.isPushToTalkEnabled()) ToastStore.success(t`Your voice opens the microphone`);
      else if (KeybindStore.hasPushToTalkKeybind()) ToastStore.success(t`Push-to-talk is on: hold your key to speak`);
      else ToastStore.error(t`Push-to-talk is on, but has no key yet: nobody hears you`);
    },
  },
  start_pm_call: {
    when: () => getCallableChannel() !== undefined,
    run() {
      const channel = getCallableChannel();
      if (channel) void startCall(channel.id);
    },
  },
  answer_incoming_call: { ...onRingingCall(answerCall), overLayers: true },
  decline_incoming_call: onRingingCall(rejectCall),
  navigate_to_current_call: openJoinedChannel,
  return_connected_audio_channel: openJoinedChannel,
  return_connected_audio_channel_alt: openJoinedChannel,
};
