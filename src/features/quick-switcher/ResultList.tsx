import { useLingui } from "@lingui/react/macro";
import { MagnifyingGlassIcon } from "@phosphor-icons/react/dist/csr/MagnifyingGlass";
import { useEffect, useRef, useState } from "react";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { Scroller } from "@/uikit/layout/Scroller";
import type { ScrollerHandle } from "@/uikit/layout/ScrollerHandle";
import { getQuickSwitcherResultKey, groupQuickSwitcherResults, type QuickSwitcherResult } from "./QuickSwitcherResult";
import { ResultRow } from "./ResultRow";
import styles from "./Results.module.css";
import { rowIdOf } from "./useQuickSwitcher";

/** In pixels. Leaves room for the header above a section's first row. */
const SCROLL_MARGIN = 32;

interface ResultListProps {
  id: string;
  query: string;
  results: readonly QuickSwitcherResult[];
  selectedIndex: number;
}

/** The quick switcher's results in sections. */
export function ResultList({ id, query, results, selectedIndex }: ResultListProps) {
  const { t } = useLingui();
  const scroller = useRef<ScrollerHandle>(null);
  // If new results put another row under a resting pointer, that row doesn't count as hovered.
  const [hover, setHover] = useState<{ index: number; results: typeof results } | null>(null);
  const hoverIndex = hover?.results === results ? hover.index : -1;

  // biome-ignore lint/correctness/useExhaustiveDependencies: another query begins at the top again
  useEffect(() => {
    const node = document.getElementById(rowIdOf(id, selectedIndex));
    if (node) scroller.current?.scrollIntoViewNode({ node, padding: SCROLL_MARGIN });
    setHover(null);
  }, [id, selectedIndex, query]);

  return (
    <>
      <div role="status" className={results.length === 0 ? styles.empty : undefined}>
        {results.length === 0 && (
          <StatusSlate
            Icon={MagnifyingGlassIcon}
            title={query.trim() ? t`No matches found` : t`Search for channels, people, or communities`}
            description={query.trim() && t`Try a different name or use @ / # / ! / * prefixes to filter results.`}
          />
        )}
      </div>
      {results.length > 0 && (
        <Scroller
          ref={scroller}
          id={id}
          role="listbox"
          aria-label={t`Search Results`}
          tabIndex={-1}
          fade={false}
          reserveScrollbarTrack={false}
          className={styles.list}
          onMouseDown={(event) => event.preventDefault()}
          onPointerLeave={() => setHover(null)}
        >
          {groupQuickSwitcherResults(results).map(({ header, rows }) => (
            // biome-ignore lint/a11y/useSemanticElements: a list box holds nothing but groups and options
            <div key={header?.id ?? ""} role="group" aria-label={header?.title} className={styles.section}>
              {header && (
                <div className={styles.header} aria-hidden="true" onPointerEnter={() => setHover(null)}>
                  {header.title}
                </div>
              )}
              {rows.map(({ result, index }) => (
                <ResultRow
                  key={getQuickSwitcherResultKey(result)}
                  id={rowIdOf(id, index)}
                  role="option"
                  tabIndex={-1}
                  aria-selected={index === selectedIndex}
                  result={result}
                  isSelected={index === selectedIndex}
                  isHovered={index === hoverIndex}
                  onPointerMove={({ pointerType }) => {
                    if (pointerType !== "touch" && index !== hoverIndex) setHover({ index, results });
                  }}
                />
              ))}
            </div>
          ))}
        </Scroller>
      )}
    </>
  );
}
