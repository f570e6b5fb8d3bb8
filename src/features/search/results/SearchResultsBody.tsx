import { t } from "@lingui/core/macro";
import { CircleNotchIcon } from "@phosphor-icons/react/dist/csr/CircleNotch";
import { MagnifyingGlassIcon } from "@phosphor-icons/react/dist/csr/MagnifyingGlass";
import { WarningCircleIcon } from "@phosphor-icons/react/dist/csr/WarningCircle";
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { MessageSearch } from "@/stores/search/MessageSearch";
import { Spinner } from "@/uikit/indicators/Spinner";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import styles from "./results.module.css";
import { SearchPagination } from "./SearchPagination";
import { SearchResultList } from "./SearchResultList";

/** A search's progress, failure or results. */
export const SearchResultsBody = observer(function SearchResultsBody(props: {
  search: MessageSearch;
  onJump?: () => void;
}) {
  const { search } = props;
  const { state, isOutdated } = search;
  const isPhone = MobileLayoutStore.enabled;
  const [hasPaged, setHasPaged] = useState(false);
  function goToPage(page: number) {
    setHasPaged(true);
    void search.goToPage(page);
  }
  useEffect(() => {
    if (isOutdated) void search.renew();
  }, [search, isOutdated]);

  switch (state.status) {
    case "loading":
      return isPhone ? <Spinner className={styles.spinner} /> : null;
    case "indexing": {
      const description = t`We're indexing this channel for the first time. This might take a little while...`;
      return <StatusSlate fullHeight Icon={CircleNotchIcon} title={t`Indexing Channel`} description={description} />;
    }
    case "invalid":
      return <StatusSlate fullHeight Icon={MagnifyingGlassIcon} title={t`No Results`} description={state.error} />;
    case "error": {
      const actions = [{ text: t`Try Again`, variant: "secondary" as const, onClick: () => goToPage(1) }];
      return (
        <StatusSlate fullHeight Icon={WarningCircleIcon} title={t`Error`} description={state.error} actions={actions} />
      );
    }
  }
  if (search.groups.length === 0 && state.pageCount === 1) {
    const description = isPhone ? t`Try different filters or search terms` : t`Try a different search query`;
    return <StatusSlate fullHeight Icon={MagnifyingGlassIcon} title={t`No Results`} description={description} />;
  }
  return (
    <SearchResultList {...props} takesLostFocus={hasPaged}>
      {state.pageCount > 1 && (
        <SearchPagination page={state.page} pageCount={state.pageCount} onPageChange={goToPage} />
      )}
    </SearchResultList>
  );
});
