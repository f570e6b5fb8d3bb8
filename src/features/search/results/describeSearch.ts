import type { SearchMachineState } from "@/stores/search/MessageSearch";
import { plural } from "@lingui/core/macro";
import { t } from "@lingui/core/macro";

/** The title above the results. */
export function describeSearch(state: SearchMachineState): string {
  if (state.status === "success") return plural(state.total, { one: "# Result", other: "# Results" });
  if (state.status === "indexing") return t`Indexing...`;
  return state.status === "loading" ? t`Searching...` : t`Search Results`;
}
