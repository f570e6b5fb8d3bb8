import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ChannelSearchStore } from "@/stores/search/ChannelSearchStore";
import type { SearchScope, SearchSortMode } from "@/stores/search/searchParams";
import { SORT_PARAMS } from "@/stores/search/searchParams";
import { ChannelHeaderIcon } from "@/uikit/buttons/ChannelHeaderIcon";
import { Spinner } from "@/uikit/indicators/Spinner";
import { useEscape } from "@/uikit/layers/useEscape";
import { openOptionMenu } from "../openOptionMenu";
import { findOption, getSearchScopeOptions, getSortModeOptions } from "../searchOptions";
import { describeSearch } from "./describeSearch";
import styles from "./results.module.css";
import { SearchResultsBody } from "./SearchResultsBody";

interface ChannelSearchResultsProps {
  channel: ChannelRecord;
  onJump?: () => void;
}

/** The side panel with the results of the header's search. Escape hides it. */
export const ChannelSearchResults = observer(function ChannelSearchResults({
  channel,
  onJump,
}: ChannelSearchResultsProps) {
  const context = ChannelSearchStore.getContext(channel);
  useEscape(true, () => context.setIsSearchActive(false), "sidePanel");

  const { search } = context;
  if (!search) return null;
  const isBusy = search.state.status === "loading" || search.state.status === "indexing";
  const [scopes, sortModes] = [getSearchScopeOptions(channel), getSortModeOptions()];
  const scope = findOption(scopes, search.params.scope);
  const sortMode = findOption(sortModes, search.sortMode);

  function setScope(value: SearchScope) {
    context.setScope(value);
    void search?.update({ scope: value });
  }
  function setSortMode(value: SearchSortMode) {
    context.sortMode = value;
    void search?.update(SORT_PARAMS[value]);
  }

  return (
    <>
      <div className={styles.header}>
        {isBusy && <Spinner size="small" />}
        <h2 aria-live="polite">{describeSearch(search)}</h2>
        <ChannelHeaderIcon
          icon={scope.icon}
          label={t`Search scope: ${{ scope: scope.label }}`}
          aria-haspopup="menu"
          onClick={(event) =>
            openOptionMenu(event, { title: t`Search in`, options: scopes, selected: scope.value, onSelect: setScope })
          }
        />
        <ChannelHeaderIcon
          icon={sortMode.icon}
          label={t`Sort mode: ${{ mode: sortMode.label }}`}
          aria-haspopup="menu"
          onClick={(event) =>
            openOptionMenu(event, {
              title: t`Sort results by`,
              options: sortModes,
              selected: sortMode.value,
              onSelect: setSortMode,
            })
          }
        />
      </div>
      <SearchResultsBody search={search} onJump={onJump} />
    </>
  );
});
