import { action, observable } from "mobx";
import { persistStore } from "@/core/storage/persistStore";
import type { Id } from "@/core/wire/common";

const clamp = (percent: number) => Math.max(0, Math.min(200, percent));

/** How loud each other user plays on this device, in percent. Playback follows it by itself. */
export const ParticipantVolumeStore = new (class ParticipantVolumeStore {
  readonly volumes = observable.map<Id, number>([], { deep: false });
  readonly streamVolumes = observable.map<Id, number>([], { deep: false });
  readonly localMutes = observable.map<Id, boolean>([], { deep: false });

  constructor() {
    void persistStore(this, "ParticipantVolumeStore", ["volumes", "streamVolumes", "localMutes"]);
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
    this.volumes.set(userId, clamp(percent));
  }

  @action setStreamVolume(userId: Id, percent: number): void {
    this.streamVolumes.set(userId, clamp(percent));
  }

  @action setLocalMute(userId: Id, isMuted: boolean): void {
    this.localMutes.set(userId, isMuted);
  }
})();
