import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import type { Id } from "@/core/wire/common";
import type { Message } from "@/core/wire/messages";
import { NSFWGateStore } from "@/stores/channels/NSFWGateStore";
import { SelectedChannelStore } from "@/stores/selection/SelectedChannelStore";
import { NotificationStore, TTSNotificationMode } from "./NotificationStore";

const getSynthesizer = (): SpeechSynthesis | undefined => globalThis.speechSynthesis;

/** Reads messages aloud, one at a time: a new one interrupts the last. */
export const TtsService = {
  isSupported: () => getSynthesizer() !== undefined,
  isSpeaking: () => getSynthesizer()?.speaking ?? false,
  stop: () => getSynthesizer()?.cancel(),

  speakMessage(text: string): void {
    const synthesizer = getSynthesizer();
    if (!synthesizer || !text.trim()) return;
    synthesizer.cancel();
    synthesizer.speak(Object.assign(new SpeechSynthesisUtterance(text), { rate: AccessibilityStore.ttsRate }));
  },

  /** `toText` makes words of the markup, and leaves out what is covered. */
  handleIncomingTtsMessage(
    { tts, channel_id, content }: Pick<Message, "tts" | "channel_id" | "content">,
    toText: (content: string, channelId: Id) => string,
  ): void {
    const mode = NotificationStore.ttsNotificationMode;
    if (!tts || mode === TTSNotificationMode.NEVER || NSFWGateStore.shouldShowGate(channel_id)) return;
    if (mode === TTSNotificationMode.FOR_CURRENT_CHANNEL && channel_id !== SelectedChannelStore.currentChannelId)
      return;
    TtsService.speakMessage(toText(content, channel_id));
  },

  /** The next account must not hear the last one's message. */
  reset: () => TtsService.stop(),
};
