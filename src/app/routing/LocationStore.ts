import { action, observable } from "mobx";
import { persistStore } from "@/core/storage/persistStore";

/** Where the person was last, for the next start. */
export const LocationStore = new (class LocationStore {
  /** A path without its query. */
  @observable accessor lastLocation: string | null = null;

  constructor() {
    void persistStore(this, "LocationStore", ["lastLocation"], { isLazy: true });
  }

  @action saveLocation(path: string): void {
    if (path) this.lastLocation = path;
  }

  @action reset(): void {
    this.lastLocation = null;
  }
})();
