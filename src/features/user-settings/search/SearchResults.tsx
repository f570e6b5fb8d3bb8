import { plural, t } from "@lingui/core/macro";
import { MagnifyingGlassIcon } from "@phosphor-icons/react/dist/csr/MagnifyingGlass";
import { observer } from "mobx-react-lite";
import { useRef } from "react";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { SearchResultSection } from "./SearchResultSection";
import styles from "./SearchResults.module.css";
import type { SettingsSearchResult } from "./searchSettings";
import { useHighlightedText } from "./useHighlightedText";

interface SearchResultsProps {
  query: string;
  pageProps: object;
  results: readonly SettingsSearchResult[];
}

/** The settings that were found, ready to be changed. */
export const SearchResults = observer(function SearchResults({ query, results, pageProps }: SearchResultsProps) {
  const container = useRef<HTMLDivElement>(null);
  useHighlightedText(container, query);
  const count = results.reduce((sum, { matches }) => sum + matches.length, 0);
  const tabs = results.length;

  return (
    <div ref={container} className={styles.results}>
      {count > 0 ? (
        <p role="status" className={styles.summary}>
          {t`Found ${plural(count, { one: "# result", other: "# results" })} in ${plural(tabs, { one: "# category", other: "# categories" })}`}
        </p>
      ) : (
        <StatusSlate
          Icon={MagnifyingGlassIcon}
          title={t`No settings found`}
          description={t`Try searching for something like "theme", "notifications", or "privacy"`}
        />
      )}
      {results.map((result) => (
        <SearchResultSection key={`${result.tab.type} ${query}`} {...result} pageProps={pageProps} />
      ))}
    </div>
  );
});
