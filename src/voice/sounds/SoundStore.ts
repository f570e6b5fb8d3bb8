import { action, observableRef, reaction } from "mobx";
import { getPage } from "@/core/shell/environment";
import { persistStore } from "@/core/storage/persistStore";
import { Logger } from "@/core/util/Logger";

const log = new Logger("SoundStore");

export type SoundType =
  | "deaf"
  | "undeaf"
  | "mute"
  | "unmute"
  | "message"
  | "incoming-ring"
  | "user-join"
  | "user-leave"
  | "user-move"
  | "viewer-join"
  | "viewer-leave"
  | "voice-disconnect"
  | "camera-on"
  | "camera-off"
  | "screen-share-start"
  | "screen-share-stop";

interface SoundSettings {
  readonly allSoundsDisabled: boolean;
  readonly disabledSounds: Readonly<Partial<Record<SoundType, true>>>;
}

/** Which sound effects play. The player and the files load with the first sound. */
export const SoundStore = new (class SoundStore {
  @observableRef accessor settings: SoundSettings = { allSoundsDisabled: false, disabledSounds: {} };
  /** The sounds that are loading or playing. Aborting `stop` also stops a ring that is still loading. */
  private readonly playing = new Set<{ type: SoundType; loop: boolean; stop: AbortController }>();

  constructor() {
    persistStore(this, "SoundStore", ["settings"]);
    reaction(
      () => this.settings,
      () => this.stopDisabled(),
    );
  }

  isSoundEnabled(type: SoundType): boolean {
    return !this.settings.allSoundsDisabled && !this.settings.disabledSounds[type];
  }

  playSound(type: SoundType, loop = false): void {
    if (!this.isSoundEnabled(type) || !getPage()?.AudioContext) return;
    const same = [...this.playing].filter((other) => other.type === type && other.loop === loop);
    if (loop && same.length > 0) return;
    // Equal sounds add up: thirty people who leave a call at once would be painfully loud.
    for (const other of same) {
      other.stop.abort();
      this.playing.delete(other);
    }
    const sound = { type, loop, stop: new AbortController() };
    this.playing.add(sound);
    import("./soundPlayer")
      .then(({ play }) => play(type, loop, sound.stop.signal))
      .catch((error) => log.warn(`Failed to play sound ${type}:`, error))
      .finally(() => this.playing.delete(sound));
  }

  /** Stops the sounds of a type or, without one, all sounds. */
  stopSound(type?: SoundType): void {
    for (const sound of this.playing) {
      if (type && sound.type !== type) continue;
      sound.stop.abort();
      this.playing.delete(sound);
    }
  }

  private stopDisabled(): void {
    for (const { type } of this.playing) if (!this.isSoundEnabled(type)) this.stopSound(type);
  }

  startIncomingRing(): void {
    this.playSound("incoming-ring", true);
  }

  stopIncomingRing(): void {
    this.stopSound("incoming-ring");
  }

  @action setAllSoundsDisabled(allSoundsDisabled: boolean): void {
    this.settings = { ...this.settings, allSoundsDisabled };
  }

  @action setSoundEnabled(type: SoundType, isEnabled: boolean): void {
    const { [type]: _, ...others } = this.settings.disabledSounds;
    this.settings = { ...this.settings, disabledSounds: isEnabled ? others : { ...others, [type]: true } };
  }
})();

export const playSound = (type: SoundType): void => SoundStore.playSound(type);
export const stopAllSounds = (): void => SoundStore.stopSound();
