import { AccessibilityStore } from "@/core/settings/AccessibilityStore";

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

  /** The next account must not hear the last one's message. */
  reset: () => TtsService.stop(),
};
