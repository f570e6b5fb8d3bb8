import { action, observable } from "mobx";
import { persistStore } from "@/core/storage/persistStore";
import { clamp } from "@/core/util/clamp";
import type { Id } from "@/core/wire/common";

const MAX_PERCENT = 200;

/** How loud each other user is on this device, in percent. A running call applies changes at once. */
export const ParticipantVolumeStore = new (class ParticipantVolumeStore {
  readonly volumes = observable.map<Id, number>([], { deep: false });
  readonly streamVolumes = observable.map<Id, number>([], { deep: false });
  readonly localMutes = observable.map<Id, boolean>([], { deep: false });

  constructor() {
    persistStore(this, "ParticipantVolumeStore", ["volumes", "streamVolumes", "localMutes"]);
  }

  getVolume(userId: Id): number {
    return this.volumes.get(userId) ?? 100;
  }

  getStreamVolume(userId: Id): number {
    return this.streamVolumes.get(userId) ?? 100;
  }

  isLocalMuted(userId: Id): boolean {
    return this.localMutes.get(userId) ?? false;
  }

  @action setVolume(userId: Id, percent: number): void {
    this.volumes.set(userId, clamp(percent, 0, MAX_PERCENT));
  }

  @action setStreamVolume(userId: Id, percent: number): void {
    this.streamVolumes.set(userId, clamp(percent, 0, MAX_PERCENT));
  }

  @action setLocalMute(userId: Id, isMuted: boolean): void {
    this.localMutes.set(userId, isMuted);
  }
})();
