import type { SettingsSearchEntry } from "@/features/user-settings/search/searchSettings";
import type { SettingsTab } from "@/uikit/settings/SettingsTab";

export interface UserSettingsTab extends SettingsTab {
  /** An entry for each thing on the tab that users may search for. */
  search: readonly Omit<SettingsSearchEntry, "tab">[];
}
