import { action, observable } from "mobx";
import { persistStore } from "@/core/storage/persistStore";

/** The page that the user had open last, restored at the next start. */
export const LocationStore = new (class LocationStore {
  /** A path without its query. */
  @observable accessor lastLocation: string | null = null;

  constructor() {
    persistStore(this, "LocationStore", ["lastLocation"], { byAccount: true, byWindow: true, delay: 100 });
  }

  @action saveLocation(path: string): void {
    if (path) this.lastLocation = path;
  }
})();
