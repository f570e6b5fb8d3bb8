import { i18n } from "@lingui/core";
import { plural } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { Accordion } from "@/uikit/layout/Accordion";
import { FoundSectionsContext } from "@/uikit/settings/FoundSectionsContext";
import { useSettings } from "@/uikit/settings/SettingsNavigation";
import styles from "./SearchResults.module.css";
import type { SettingsSearchResult } from "./searchSettings";

/** The search results of one tab: a link to each matching setting, and the settings themselves. */
export const SearchResultSection = observer(function SearchResultSection({
  tab,
  matches,
  pageProps,
}: SettingsSearchResult & { pageProps: object }) {
  const settings = useSettings();
  const [isExpanded, setIsExpanded] = useState(true);
  const isWholePage = matches.some(({ section }) => !section);
  // Only the best matches open their folded block. Blocks are long, and others would push the best match out of view.
  const best = Math.max(...matches.map(({ score }) => score));
  const foundIds = new Set(
    matches
      .flatMap(({ section, block, score }) => [section, score === best ? block : undefined])
      .filter((id) => id !== undefined),
  );

  return (
    <Accordion
      id={`found-${tab.type}`}
      expanded={isExpanded}
      // Folding unmounts the page, which may have a form with unsaved changes.
      onExpandedChange={(next) => (next || settings.mayLeave()) && setIsExpanded(next)}
      title={
        <span className={styles.title}>
          <tab.icon size={20} weight="fill" />
          {i18n._(tab.label)}
          <span className={styles.count}>{plural(matches.length, { one: "# match", other: "# matches" })}</span>
        </span>
      }
    >
      <div className={styles.matches}>
        {matches.map(({ text, control, section, block }) => (
          <button
            key={text}
            type="button"
            className={styles.match}
            onClick={() =>
              settings.open({
                tab: tab.type,
                section: block ?? section,
                control: control === null ? undefined : control ? i18n._(control) : text,
              })
            }
          >
            {text}
          </button>
        ))}
      </div>
      <div className={tab.isLoaded?.() === false ? styles.loading : undefined}>
        <FoundSectionsContext value={isWholePage ? null : foundIds}>
          <tab.Page {...pageProps} />
        </FoundSectionsContext>
      </div>
    </Accordion>
  );
});
