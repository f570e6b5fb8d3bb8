import { plural, t } from "@lingui/core/macro";
import type { SearchMachineState } from "@/stores/search/MessageSearch";

/** The title above the results. */
export function describeSearch(state: SearchMachineState): string {
  if (state.status === "success") return plural(state.total, { one: "# Result", other: "# Results" });
  if (state.status === "indexing") return t`Indexing...`;
  return state.status === "loading" ? t`Searching...` : t`Search Results`;
}
