import { actionBound, observable, reaction } from "mobx";
import { persistStore } from "../storage/persistStore";
import { AccessibilityStore } from "./AccessibilityStore";

/** The synced animations that reduced motion calms, by their name on the server. */
const FLAGS = {
  gif_auto_play: "gifAutoPlayDirty",
  animate_emoji: "animateEmojiDirty",
  animate_stickers: "animateStickersDirty",
} as const;
type Setting = keyof typeof FLAGS;

/**
 * Which animations reduced motion calms here. It belongs to the device and the settings to the account, so nothing is
 * saved: `UserSettingsStore` answers calmly, and only on this device.
 */
export const AccessibilityOverrideStore = new (class AccessibilityOverrideStore {
  // Chosen by the user since reduced motion was last switched off.
  @observable accessor gifAutoPlayDirty = false;
  @observable accessor animateEmojiDirty = false;
  @observable accessor animateStickersDirty = false;

  constructor() {
    persistStore(this, "AccessibilityOverrideStore", Object.values(FLAGS), { byAccount: true });
    reaction(
      () => AccessibilityStore.useReducedMotion,
      (isReduced) => !isReduced && this.forgetChoices(),
    );
  }

  /** To be called before the user's own choice is saved. */
  @actionBound markDirty(setting: Setting): void {
    this[FLAGS[setting]] = true;
  }

  isOverriddenByReducedMotion(setting: Setting): boolean {
    return AccessibilityStore.useReducedMotion && !this[FLAGS[setting]];
  }

  @actionBound private forgetChoices(): void {
    for (const flag of Object.values(FLAGS)) this[flag] = false;
  }
})();
