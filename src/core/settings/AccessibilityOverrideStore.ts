import { actionBound, observable, reaction } from "mobx";
import { persistStore } from "../storage/persistStore";
import { AccessibilityStore } from "./AccessibilityStore";

/** The synced animation settings that reduced motion overrides, by their names on the server. */
const FLAGS = {
  gif_auto_play: "gifAutoPlayDirty",
  animate_emoji: "animateEmojiDirty",
  animate_stickers: "animateStickersDirty",
} as const;
type Setting = keyof typeof FLAGS;

/**
 * Knows which animations reduced motion stops. Reduced motion belongs to the device, but the animation settings belong
 * to the account. So these aren't changed: only the getters of `UserSettingsStore` on this device return other values.
 */
export const AccessibilityOverrideStore = new (class AccessibilityOverrideStore {
  // True if the user has changed the setting since reduced motion was last off. Their choice then counts.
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

  /** Call this before saving the user's own choice. */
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
