import { plural, t } from "@lingui/core/macro";
import { MagnifyingGlassIcon } from "@phosphor-icons/react/dist/csr/MagnifyingGlass";
import { observer } from "mobx-react-lite";
import { startTransition, useEffect, useRef, useState } from "react";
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
  const end = useRef<HTMLDivElement>(null);
  useHighlightedText(container, query);

  // A single letter finds nearly every page, and rendering all at once would block typing. So the next page is rendered
  // once the end of the list is near the view. A new observer reports at once whether it already is.
  const [drawn, setDrawn] = useState({ query, count: 1 });
  const drawnCount = drawn.query === query ? drawn.count : 1;
  const hasMore = drawnCount < results.length;
  useEffect(() => {
    if (!end.current || !hasMore) return;
    const observer = new IntersectionObserver(
      (entries) => {
        if (entries.at(-1)!.isIntersecting) startTransition(() => setDrawn({ query, count: drawnCount + 1 }));
      },
      { root: end.current.closest("[data-settings-scroll-container]"), rootMargin: "50%" },
    );
    observer.observe(end.current);
    return () => observer.disconnect();
  }, [query, drawnCount, hasMore]);

  const count = results.reduce((sum, { matches }) => sum + matches.length, 0);
  const tabs = results.length;

  return (
    <div ref={container} className={styles.results}>
      <div role="status">
        {count > 0 ? (
          <p className={styles.summary}>
            {t`Found ${plural(count, { one: "# result", other: "# results" })} in ${plural(tabs, { one: "# category", other: "# categories" })}`}
          </p>
        ) : (
          <StatusSlate
            Icon={MagnifyingGlassIcon}
            title={t`No settings found`}
            description={t`Try searching for something like "theme", "notifications", or "privacy"`}
          />
        )}
      </div>
      {results.slice(0, drawnCount).map((result) => (
        <SearchResultSection key={`${result.tab.type} ${query}`} {...result} pageProps={pageProps} />
      ))}
      <div ref={end} />
    </div>
  );
});
