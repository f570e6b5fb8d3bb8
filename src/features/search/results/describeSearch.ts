import { plural, t } from "@lingui/core/macro";
import type { MessageSearch } from "@/stores/search/MessageSearch";

/** Returns the title above the results. */
export function describeSearch({ state, total }: MessageSearch): string {
  if (state.status === "success") return plural(total, { one: "# Result", other: "# Results" });
  if (state.status === "indexing") return t`Indexing...`;
  return state.status === "loading" ? t`Searching...` : t`Search Results`;
}
