import { action, actionBound, observable, observableRef } from "mobx";
import { persistStore } from "../storage/persistStore";
import { Logger } from "../util/Logger";
import type { SpellcheckState } from "./DesktopBridge";
import { getDesktopBridge } from "./NativeUtils";

/** The user's spellcheck settings, kept in sync with the desktop shell's spellchecker. */
export const SpellcheckStore = new (class SpellcheckStore {
  @observable accessor enabled = true;
  @observableRef accessor languages: string[] = [];
  /** Counts changes, so that a late reply can't undo a newer one. */
  private revision = 0;

  constructor() {
    persistStore(this, "SpellcheckStore", ["enabled", "languages"]);
  }

  start(): void {
    getDesktopBridge()?.onSpellcheckStateChanged?.((state) => this.apply(state));
    void this.pushStateToShell();
  }

  @actionBound setEnabled(enabled: boolean): void {
    this.apply({ enabled, languages: this.languages });
    void this.pushStateToShell();
  }

  @action private apply({ enabled, languages = [] }: SpellcheckState): void {
    this.revision++;
    this.enabled = enabled;
    this.languages = [...new Set(languages.filter(Boolean))];
  }

  private async pushStateToShell(): Promise<void> {
    const { revision, enabled, languages } = this;
    try {
      const state = await getDesktopBridge()?.spellcheckSetState?.({ enabled, languages: [...languages] });
      if (state && revision === this.revision) this.apply({ ...state, languages: state.languages ?? languages });
    } catch (error) {
      new Logger("SpellcheckStore").warn("The shell did not take the spellcheck state", error);
    }
  }
})();
