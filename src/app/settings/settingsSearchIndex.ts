import type { SettingsSearchEntry } from "@/features/user-settings/search/searchSettings";
import { userSettingsTabs } from "./userSettingsTabs";

export const settingsSearchIndex: readonly SettingsSearchEntry[] = userSettingsTabs.flatMap(({ type, search }) =>
  search.map((entry) => ({ ...entry, tab: type })),
);
