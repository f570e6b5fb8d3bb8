// Tells the user when a moderator or a changed permission mutes them or lets them be heard again.
import { t } from "@lingui/core/macro";
import { reaction } from "mobx";
import { isEqual } from "@/core/util/isEqual";
import { showNoticeUntil } from "@/uikit/toasts/showNoticeUntil";
import { playSound } from "../sounds/SoundStore";
import { LocalVoiceStateStore, type MuteReason } from "../state/LocalVoiceStateStore";
import { VoiceConnectionStore } from "../state/VoiceConnectionStore";

/** Returns whether and why the user is silenced. `undefined` while that isn't known, for example between channels. */
function getSilence() {
  const { status, channelId, ownVoiceState } = VoiceConnectionStore;
  if (!channelId) return { isDeaf: false, muteReason: null, isMuted: false };
  if (status !== "connected" || !ownVoiceState) return undefined;
  const { isGuildDeafened, muteReason, hasUserSetMuteOrDeaf } = LocalVoiceStateStore;
  return { isDeaf: isGuildDeafened, muteReason, isMuted: hasUserSetMuteOrDeaf };
}

/** What the last notices have told the user. */
const lastNotified = { isDeaf: false, reason: null as MuteReason | null };

export function showHeardAgainNotice(): void {
  playSound("unmute");
  const isOver = () => LocalVoiceStateStore.muteReason !== null || VoiceConnectionStore.channelId === null;
  showNoticeUntil(isOver, t`The others hear you again.`);
}

function showMuteNotices({ isDeaf, muteReason, isMuted }: NonNullable<ReturnType<typeof getSilence>>): void {
  const isInCall = VoiceConnectionStore.channelId !== null;
  const reason = muteReason === "guild" || muteReason === "permission" ? muteReason : null;
  if (isDeaf !== lastNotified.isDeaf) {
    lastNotified.isDeaf = isDeaf;
    if (isInCall && !LocalVoiceStateStore.selfDeaf) playSound(isDeaf ? "deaf" : "undeaf");
    const message = t`You cannot undeafen yourself because you have been deafened by a moderator.`;
    if (isDeaf) showNoticeUntil(() => !LocalVoiceStateStore.isGuildDeafened, message);
    // The notice about being deafened had replaced the one about the mute, which is shown again now.
    else if (reason) lastNotified.reason = null;
  }
  if (reason === lastNotified.reason || (reason && isMuted)) return;
  const wasSilent = lastNotified.reason !== null;
  lastNotified.reason = reason;
  if (isDeaf && reason) return;

  if (reason) {
    const isOver = () => LocalVoiceStateStore.muteReason !== reason || VoiceConnectionStore.channelId === null;
    playSound("mute");
    const message =
      reason === "guild"
        ? t`You cannot unmute yourself because you have been muted by a moderator.`
        : t`You can't speak in this channel`;
    showNoticeUntil(isOver, message);
  } else if (isInCall && wasSilent && muteReason === null) showHeardAgainNotice();
}

export const startMuteNotices = () =>
  reaction(getSilence, (silence) => silence && showMuteNotices(silence), {
    equals: isEqual,
    // Runs after the other reactions to the same change, some of which also mute the microphone.
    scheduler: queueMicrotask,
  });
