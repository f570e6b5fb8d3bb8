import { action, observable } from "mobx";
import { persistStore } from "@/core/storage/persistStore";

/** The layout of the rows in the permission editors of roles and channels. Stored on the device. */
export const PermissionLayoutStore = new (class PermissionLayoutStore {
  @observable accessor layoutMode: "comfy" | "dense" = "comfy";
  @observable accessor gridMode: "single" | "grid" = "single";

  constructor() {
    persistStore(this, "PermissionLayoutStore", ["layoutMode", "gridMode"]);
  }

  get isComfy(): boolean {
    return this.layoutMode === "comfy";
  }

  get isDense(): boolean {
    return this.layoutMode === "dense";
  }

  get isGrid(): boolean {
    return this.gridMode === "grid";
  }

  @action toggleLayoutMode(): void {
    this.layoutMode = this.isComfy ? "dense" : "comfy";
  }

  @action toggleGridMode(): void {
    this.gridMode = this.isGrid ? "single" : "grid";
  }
})();
