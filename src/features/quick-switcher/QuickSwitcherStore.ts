import { action, autorun, computed, observable, observableRef } from "mobx";
import type { Id } from "@/core/wire/common";
import { getGuildIdsToSearch } from "@/stores/members/getGuildIdsToSearch";
import type { MemberSearchContext } from "@/stores/members/MemberSearchContext";
import { MemberSearchStore } from "@/stores/members/MemberSearchStore";
import type { SettingsTab } from "@/uikit/settings/SettingsTab";
import { findResults, parseQuery } from "./findResults";
import { QuickSwitcherCandidateSets } from "./QuickSwitcherCandidateSets";
import { getQuickSwitcherResultKey, type QuickSwitcherResult, type QuickSwitcherRow } from "./QuickSwitcherResult";

/** The list of users is built this long after opening: the switcher is visible then, and few users have typed yet. */
const AFTER_OPENING_MS = 60;
const MEMBERS_FOUND = 25;
const TYPING_PAUSE_MS = 300;

/** The query, the results and the selected row of the quick switcher. Empty while it is closed. */
export const QuickSwitcherStore = new (class QuickSwitcherStore {
  @observable accessor query = "";
  /** The row that the user has chosen, until its request is answered. */
  @observableRef accessor pendingResult: QuickSwitcherRow | null = null;
  @observableRef private accessor sets: QuickSwitcherCandidateSets | null = null;
  @observableRef private accessor foundUserIds: readonly Id[] = [];
  /** The selected result's key, not its index: results may be added or removed above it. */
  @observable private accessor chosenKey: string | null = null;
  private memberSearchContext: MemberSearchContext | null = null;
  private memberFetchDebounceTimer?: ReturnType<typeof setTimeout>;
  private stopWatching: (() => void)[] = [];

  get isOpen(): boolean {
    return this.sets !== null;
  }

  @computed get results(): readonly QuickSwitcherResult[] {
    return this.sets ? findResults(this.query, this.sets, this.foundUserIds) : [];
  }

  /** The index of the row that the user has selected, or of the first row if there is none. -1 without rows. */
  @computed get selectedIndex(): number {
    const index = this.results.findIndex((result) => getQuickSwitcherResultKey(result) === this.chosenKey);
    return index >= 0 ? index : this.findNextSelectableIndex("down", -1);
  }

  getSelectedResult(): QuickSwitcherRow | null {
    const result = this.results[this.selectedIndex];
    return result && result.type !== "header" ? result : null;
  }

  /** Skips headers, and wraps around at the ends. */
  findNextSelectableIndex(direction: "down" | "up", from: number = this.selectedIndex): number {
    const rows = this.results.flatMap(({ type }, index) => (type === "header" ? [] : index));
    if (direction === "down") return rows.find((index) => index > from) ?? rows[0] ?? -1;
    return rows.findLast((index) => index < from) ?? rows.at(-1) ?? -1;
  }

  @action show(settingsTabs: readonly SettingsTab[]): void {
    if (this.isOpen) return;
    const sets = new QuickSwitcherCandidateSets(settingsTabs);
    this.sets = sets;
    // MobX caches observed values between key presses. The long list of users is built before the user types.
    this.stopWatching = [autorun(() => this.results), autorun(() => sets.getUsers([]), { delay: AFTER_OPENING_MS })];
  }

  @action hide(): void {
    for (const stop of this.stopWatching.splice(0)) stop();
    this.search("");
    this.memberSearchContext?.destroy();
    this.memberSearchContext = null;
    this.pendingResult = null;
    this.sets = null;
  }

  @action search(query: string): void {
    if (!this.sets) return;
    this.query = query;
    this.chosenKey = null;
    clearTimeout(this.memberFetchDebounceTimer);
    const { mode, term } = parseQuery(query);
    if (term && (mode ? mode === "user" : this.sets.hasUnlistedUsers)) {
      this.memberSearchContext ??= MemberSearchStore.getSearchContext(this.handleFound, MEMBERS_FOUND);
      this.memberSearchContext.setQuery(term);
    } else {
      this.memberSearchContext?.clearQuery();
      this.foundUserIds = [];
    }
    if (term && mode === "user") {
      const fetchMembers = () => void MemberSearchStore.fetchMembersInBackground(term, getGuildIdsToSearch());
      this.memberFetchDebounceTimer = setTimeout(fetchMembers, TYPING_PAUSE_MS);
    }
  }

  @action select(index: number): void {
    const result = this.results[index];
    if (result && result.type !== "header") this.chosenKey = getQuickSwitcherResultKey(result);
  }

  @action setPendingResult(result: QuickSwitcherRow): void {
    this.pendingResult = result;
  }

  private readonly handleFound = action((users: readonly { id: Id }[]) => {
    this.foundUserIds = users.map(({ id }) => id);
  });
})();
