import { actionBound, observableRef } from "mobx";
import { persistStore } from "../storage/persistStore";

/** A developer's local overrides of the server's feature flags. */
export const FeatureFlagOverridesStore = new (class FeatureFlagOverridesStore {
  @observableRef accessor overrides: Readonly<Record<string, boolean>> = {};

  constructor() {
    persistStore(this, "FeatureFlagOverridesStore", ["overrides"]);
  }

  getOverride(flag: string): boolean | null {
    return this.overrides[flag] ?? null;
  }

  /** null removes the override, so that the server decides again. */
  @actionBound setOverride(flag: string, value: boolean | null): void {
    const { [flag]: _, ...others } = this.overrides;
    this.overrides = value === null ? others : { ...others, [flag]: value };
  }
})();
