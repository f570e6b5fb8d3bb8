/*
 * Shows the page where users search for communities, narrow them by category, sort them and load
 * more. A `DiscoverySearch` holds the filter, categories, results and total, while the component
 * itself keeps only the text being typed. Submitting the form, choosing a category and changing
 * the order all go through `search`, which starts the list again from its first page. The page
 * observes that state, so it renders again as answers arrive.
 */
import { i18n, type MessageDescriptor } from "@lingui/core";
import { msg, t } from "@lingui/core/macro";
import { CompassIcon } from "@phosphor-icons/react/dist/csr/Compass";
import { MagnifyingGlassIcon } from "@phosphor-icons/react/dist/csr/MagnifyingGlass";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { formatNumber } from "@/core/util/formatNumber";
import { Button } from "@/uikit/buttons/Button";
import { useDocumentTitle } from "@/uikit/hooks/useDocumentTitle";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { TextField } from "@/uikit/inputs/TextField";
import { FetchedListView } from "@/uikit/layout/FetchedListView";
import { Select } from "@/uikit/select/Select";
import { DiscoveryCard } from "./DiscoveryCard";
import styles from "./DiscoveryPage.module.css";
import type { DiscoverySort } from "./DiscoverySearch";
import { DiscoverySearch } from "./DiscoverySearch";

/** Translated names by category id, because the platform only sends English ones. */
const CATEGORY_NAMES: Record<string, MessageDescriptor> = {
  all: msg({ message: "All", context: "communities" }),
  gaming: msg`Gaming`,
  music: msg`Music`,
  outdoors: msg`Outdoors`,
  science: msg`Science & Tech`,
  arts: msg`Arts & Crafts`,
};

/**
 * A duplicate community keeps its first position in the grid but takes its latest data, because a
 * `Map` works that way. The button for more results compares the total with the fetched items,
 * duplicates included: with 24 of 26 it shows, with 26 of 26 it is gone. It is also hidden after
 * an error.
 */
export const DiscoveryPage = observer(function DiscoveryPage() {
  useDocumentTitle(t`Community Discovery`);
  // The initializer runs once per mount, so renders share one search, and a new visit starts with
  // the default filter.
  const [discovery] = useState(() => new DiscoverySearch());
  // Kept apart from `filter.query`, so typing sends no requests. The category and sort controls
  // pass it along too, so text not yet submitted takes effect with them.
  const [query, setQuery] = useState("");
  const { filter, list, total } = discovery;
  // Until an answer brings categories, a single "All" stands in, so the row isn't empty. Its label
  // can be blank because `CATEGORY_NAMES` has a name for "all"; only ids without an entry there
  // show the platform's label.
  const categories = discovery.categories.length
    ? discovery.categories
    : [{ id: "all", label: "", description: "", count: total }];
  // Built during render so that the labels follow the current language.
  const sorts: { value: DiscoverySort; label: string }[] = [
    { value: "trending", label: t`Trending` },
    { value: "member_count", label: t`Most members` },
    { value: "created_at", label: t`Newest` },
    { value: "relevance", label: t`Relevance` },
  ];

  return (
    <div className={styles.page}>
      <header className={styles.hero}>
        <p className={styles.badge}>
          <CompassIcon size={16} weight="fill" aria-hidden />
          {t`Community Discovery`}
        </p>
        <h1>{t`Find a community that matches your interests`}</h1>
        <p>{t`Browse active public spaces, discover new topics, and join instantly.`}</p>
        <form
          className={styles.search}
          onSubmit={(event) => {
            // Without this the browser would submit the form itself and reload the page.
            event.preventDefault();
            // Changes only the text; `search` keeps the chosen category and order.
            discovery.search({ query });
          }}
        >
          <TextField
            aria-label={t`Search by name or invite code`}
            placeholder={t`Search by name or invite code`}
            leftIcon={<MagnifyingGlassIcon size={16} weight="bold" />}
            enterKeyHint="search"
            value={query}
            onChange={(event) => setQuery(event.target.value)}
          />
          <Button type="submit" fitContent>
            {t`Search`}
          </Button>
        </form>
      </header>
      <div className={styles.results}>
        <div className={styles.categories}>
          {categories.map(({ id, label, description, count }) => (
            <button
              key={id}
              type="button"
              title={description}
              aria-pressed={id === filter.category}
              className={styles.category}
              onClick={() => discovery.search({ query, category: id })}
            >
              {CATEGORY_NAMES[id] ? i18n._(CATEGORY_NAMES[id]) : label} <span>{formatNumber(count)}</span>
            </button>
          ))}
        </div>
        <div className={styles.heading}>
          <h2>
            {t`Recommended communities`} <span>{formatNumber(total)}</span>
          </h2>
          <Select
            label={t`Sort`}
            options={sorts}
            isSearchable={false}
            value={filter.sort}
            onChange={(sort) => discovery.search({ query, sort })}
          />
        </div>
        <FetchedListView
          list={list}
          skeleton={
            <div role="status" aria-label={t`Loading communities...`} className={styles.grid}>
              {[1, 2, 3].map((key) => (
                <div key={key} className={styles.placeholder} />
              ))}
            </div>
          }
          empty={<StatusSlate Icon={CompassIcon} title={t`No communities found for this query.`} />}
          errorTitle={t`Failed to load communities. Please try again.`}
        >
          {(guilds) => (
            <ul className={styles.grid}>
              {/* The order may change between two pages, so a community may be in both. */}
              {[...new Map(guilds.map((guild) => [guild.id, guild])).values()].map((guild) => (
                <DiscoveryCard key={guild.id} guild={guild} />
              ))}
            </ul>
          )}
        </FetchedListView>
        {list.hasMore && list.items.length < total && list.status !== "error" && (
          <Button
            small
            fitContent
            variant="secondary"
            className={styles.more}
            submitting={list.status === "pending"}
            onClick={() => void list.loadMore()}
          >
            {t`Load more`}
          </Button>
        )}
      </div>
    </div>
  );
});
