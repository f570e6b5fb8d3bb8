import { actionBound, compareStructural, computed, observable, reaction } from "mobx";
import { persistStore } from "../storage/persistStore";
import { Logger } from "../util/Logger";
import { AccessibilityStore } from "./AccessibilityStore";
import { type UserSettings, UserSettingsStore } from "./UserSettingsStore";

const SETTLE_MS = 60;

/** The synced animations that reduced motion calms, each with the one value it doesn't accept. */
const ANIMATIONS = [
  { field: "gifAutoPlay", key: "gif_auto_play", flag: "gifAutoPlayDirty", lively: true, calm: false },
  { field: "animateEmoji", key: "animate_emoji", flag: "animateEmojiDirty", lively: true, calm: false },
  { field: "animateStickers", key: "animate_stickers", flag: "animateStickersDirty", lively: 0, calm: 1 },
] as const;
type Flag = (typeof ANIMATIONS)[number]["flag"];

/** Turns the synced animation settings off while reduced motion is on, except those that the user overrode. */
export const AccessibilityOverrideStore = new (class AccessibilityOverrideStore {
  private readonly log = new Logger("AccessibilityOverrideStore");
  // Chosen by the user since reduced motion was last switched off.
  @observable accessor gifAutoPlayDirty = false;
  @observable accessor animateEmojiDirty = false;
  @observable accessor animateStickersDirty = false;
  @observable private accessor isSaving = false;
  /** A refused save is repeated only after the next settings document, or the next switch of reduced motion. */
  @observable private accessor failedRevision: number | null = null;

  constructor() {
    const flags = ANIMATIONS.map(({ flag }) => flag);
    persistStore(this, "AccessibilityOverrideStore", flags, { byAccount: true });
    reaction(() => AccessibilityStore.useReducedMotion, this.forgetChoices);
    reaction(
      () => ({ isKnown: UserSettingsStore.hydrated, values: ANIMATIONS.map(({ field }) => UserSettingsStore[field]) }),
      (now, before) => now.isKnown && before.isKnown && this.noteChoices(now.values, before.values),
      { equals: compareStructural },
    );
    reaction(() => this.overrides, this.applyReducedMotionOverrides, {
      equals: compareStructural,
      delay: SETTLE_MS,
      fireImmediately: true,
    });
  }

  /** To be called before the user's own choice is saved. */
  @actionBound markDirty(flag: Flag): void {
    this[flag] = true;
  }

  /** Whether the setting, by its name on the server, is held down now. */
  isOverriddenByReducedMotion(key: string): boolean {
    const animation = ANIMATIONS.find((candidate) => candidate.key === key);
    return AccessibilityStore.useReducedMotion && animation !== undefined && !this[animation.flag];
  }

  /** The settings that still animate. */
  @computed private get overrides(): Partial<UserSettings> {
    if (!AccessibilityStore.useReducedMotion || !UserSettingsStore.hydrated || this.isSaving) return {};
    if (this.failedRevision === UserSettingsStore.revision) return {};
    const lively = ANIMATIONS.filter(({ field, flag, lively }) => UserSettingsStore[field] === lively && !this[flag]);
    return Object.fromEntries(lively.map(({ field, calm }) => [field, calm]));
  }

  private readonly applyReducedMotionOverrides = async () => {
    const { overrides } = this;
    if (Object.keys(overrides).length === 0) return;
    this.setSaving(true);
    try {
      await UserSettingsStore.saveSettings(overrides);
      this.setSaving(false);
    } catch (error) {
      this.log.error("Failed to apply reduced motion overrides", error);
      this.noteFailure();
    }
  };

  @actionBound private setSaving(isSaving: boolean): void {
    this.isSaving = isSaving;
  }

  @actionBound private noteFailure(): void {
    this.failedRevision = UserSettingsStore.revision;
    this.isSaving = false;
  }

  @actionBound private forgetChoices(isReduced: boolean): void {
    this.failedRevision = null;
    if (isReduced) return;
    for (const { flag } of ANIMATIONS) this[flag] = false;
  }

  /** Another device has changed something, which is a choice as well. */
  @actionBound private noteChoices(values: readonly unknown[], before: readonly unknown[]): void {
    if (!AccessibilityStore.useReducedMotion || this.isSaving) return;
    for (const [index, { flag }] of ANIMATIONS.entries()) if (values[index] !== before[index]) this[flag] = true;
  }
})();
