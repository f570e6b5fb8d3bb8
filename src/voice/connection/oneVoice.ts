// Of several calls that the user has in windows and on devices, one hears them: the one that they joined or unmuted in
// last. Nobody may speak into a meeting what they say in a private call.
import { t } from "@lingui/core/macro";
import { reaction, when } from "mobx";
import type { Id } from "@/core/wire/common";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { tellUntil } from "@/uikit/toasts/tellUntil";
import { getStatesElsewhere } from "../state/callElsewhere";
import { LocalVoiceStateStore } from "../state/LocalVoiceStateStore";
import { VoiceConnectionStore } from "../state/VoiceConnectionStore";
import { setVoiceStateFieldForConnections, warnOfOtherMicrophones } from "../VoiceStateActionCreators";
import { VoiceConnectionManager } from "./VoiceConnectionManager";

export const tellMuted = (): void =>
  tellUntil(() => !LocalVoiceStateStore.isSilenced, LocalVoiceStateStore.selfDeaf ? t`Deafened` : t`You're muted.`);

/** Also for those who are still heard in another call. */
export function tellSilence(): void {
  if (!warnOfOtherMicrophones()) tellMuted();
}

/** Whoever is moved there for being away may be talking on another device. */
export const isForAbsent = (guildId: Id | null, channelId: Id | null): boolean =>
  channelId !== null && channelId === GuildStore.getGuild(guildId)?.afkChannelId;

const getHeardCalls = (channelId: Id) =>
  getStatesElsewhere().filter((state) => state.channel_id !== channelId && !state.self_mute);

/** Windows of one browser, of whatever account, share a microphone, and hear of each other without any gateway. */
const otherWindows = new BroadcastChannel("heardCalls");
otherWindows.onmessage = ({ data: joinedId }: MessageEvent<Id>) => {
  const { channelId } = VoiceConnectionStore;
  if (channelId && channelId !== joinedId) VoiceConnectionManager.muteForOtherCall();
};

/** The user has joined this channel, or unmuted in it. */
export function muteOtherCalls(guildId: Id | null, channelId: Id): void {
  const { isMuteImposed, isSilenced } = LocalVoiceStateStore;
  // Who joins a voice channel muted only listens, and may go on talking elsewhere.
  if (guildId && isSilenced) {
    if (isMuteImposed) tellSilence();
    return;
  }
  const ids = getHeardCalls(channelId).map((state) => state.connection_id);
  if (isSilenced && (isMuteImposed || ids.length > 0)) tellMuted();
  setVoiceStateFieldForConnections(ids, "self_mute", true);
  otherWindows.postMessage(channelId);
  if (ConnectionStore.isConnected) return;
  // Other devices hear of it when the gateway is back.
  void when(
    () => ConnectionStore.isConnected || VoiceConnectionStore.channelId !== channelId,
    () =>
      VoiceConnectionStore.channelId === channelId &&
      !LocalVoiceStateStore.isSilenced &&
      muteOtherCalls(guildId, channelId),
  );
}

/** The microphone opens here without their doing, and they may be speaking in a call that they have taken since. */
export function yieldToOtherCalls(channelId: Id): void {
  const isSpeakingElsewhere = getHeardCalls(channelId).some(
    (state) => !state.mute && !isForAbsent(state.guild_id, state.channel_id),
  );
  if (isSpeakingElsewhere) VoiceConnectionManager.muteForOtherCall();
}

reaction(
  () => {
    const { muteReason, unmuteCount } = LocalVoiceStateStore;
    const isOpen =
      VoiceConnectionStore.status === "connected" && (muteReason === null || muteReason === "push_to_talk");
    return { isOpen, unmuteCount };
  },
  (now, before) => {
    const { guildId, channelId } = VoiceConnectionStore;
    if (!channelId) return;
    if (now.unmuteCount !== before?.unmuteCount) muteOtherCalls(guildId, channelId);
    else if (now.isOpen && !before.isOpen) yieldToOtherCalls(channelId);
  },
);
