// Moderators, and rights that change, silence people and let them be heard again. Without a press of their own, they
// have to be told.
import { t } from "@lingui/core/macro";
import { playSound } from "../sounds/SoundStore";
import { LocalVoiceStateStore } from "../state/LocalVoiceStateStore";
import { VoiceConnectionStore } from "../state/VoiceConnectionStore";
import { tellUntilSeen } from "./tellUntilSeen";

/** Null while it isn't known. */
export function getImposedSilence() {
  const { status, ownVoiceState } = VoiceConnectionStore;
  if (status !== "connected" || !ownVoiceState) return null;
  const { muteReason, isGuildDeafened } = LocalVoiceStateStore;
  return { muteReason, isGuildDeafened };
}

type ImposedSilence = ReturnType<typeof getImposedSilence>;

export function tellImposedSilence(now: ImposedSilence, before: ImposedSilence | undefined): void {
  if (!now) return;
  if (now.isGuildDeafened !== (before?.isGuildDeafened ?? false) && !LocalVoiceStateStore.selfDeaf) {
    playSound(now.isGuildDeafened ? "deaf" : "undeaf");
    if (now.isGuildDeafened) {
      const message = t`You cannot undeafen yourself because you have been deafened by a moderator.`;
      void tellUntilSeen("info", message, () => LocalVoiceStateStore.isGuildDeafened);
      return;
    }
  }
  const { muteReason } = now;
  if (muteReason === before?.muteReason) return;
  const isStillSo = () => LocalVoiceStateStore.muteReason === muteReason && VoiceConnectionStore.channelId !== null;
  if ((muteReason === "guild" || muteReason === "permission") && !LocalVoiceStateStore.isSilenced) {
    const message =
      muteReason === "guild"
        ? t`You cannot unmute yourself because you have been muted by a moderator.`
        : t`You can't speak in this channel`;
    if (before) playSound("mute");
    void tellUntilSeen("info", message, isStillSo);
  } else if (muteReason === null && (before?.muteReason === "guild" || before?.muteReason === "permission")) {
    playSound("unmute");
    void tellUntilSeen("info", t`The others hear you again.`, isStillSo);
  }
}
