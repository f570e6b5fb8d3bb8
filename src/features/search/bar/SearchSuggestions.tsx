import { t } from "@lingui/core/macro";
import { ClockIcon } from "@phosphor-icons/react/dist/csr/Clock";
import { FunnelIcon } from "@phosphor-icons/react/dist/csr/Funnel";
import { MagnifyingGlassIcon } from "@phosphor-icons/react/dist/csr/MagnifyingGlass";
import { observer } from "mobx-react-lite";
import { Fragment, useRef } from "react";
import { createPortal } from "react-dom";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { overlayRoot } from "@/uikit/layers/overlayRoot";
import { usePlacement } from "@/uikit/layers/usePlacement";
import type { SearchSuggestion } from "./findSuggestions";
import styles from "./MessageSearchBar.module.css";
import { MessageSearchOption } from "./MessageSearchOption";

interface SearchSuggestionsProps {
  id: string;
  anchor: HTMLElement | null;
  channel: ChannelRecord;
  suggestions: readonly SearchSuggestion[];
  selected: number;
  onChoose: (suggestion: SearchSuggestion) => void;
}

const getSections = () => ({
  filters: { title: t`Search Filters`, Glyph: FunnelIcon },
  clear: { title: t`Recent Searches`, Glyph: ClockIcon },
  users: { title: t`Users`, Glyph: MagnifyingGlassIcon },
  channels: { title: t`Channels`, Glyph: MagnifyingGlassIcon },
  values: { title: t`Values`, Glyph: FunnelIcon },
  date: { title: t`Date Options`, Glyph: MagnifyingGlassIcon },
});

/** The list under the search field. The focus stays in the field. */
export const SearchSuggestions = observer(function SearchSuggestions(props: SearchSuggestionsProps) {
  const { id, channel, suggestions } = props;
  const list = useRef<HTMLDivElement>(null);
  usePlacement(props.anchor, list, { placement: "bottom-start", offset: 8, padding: 16 });

  function renderRow(suggestion: SearchSuggestion, index: number) {
    const { kind } = suggestion;
    const option = (
      <MessageSearchOption
        id={`${id}-opt-${index}`}
        suggestion={suggestion}
        channel={channel}
        isSelected={index === props.selected}
        onChoose={props.onChoose}
      />
    );
    // The recent searches begin with the "clear" row, which is shown in their heading.
    if (kind === "history" || kind === suggestions[index - 1]?.kind) return option;
    const { title, Glyph } = getSections()[kind];
    return (
      <>
        <div className={styles.section}>
          <Glyph size={14} weight="bold" />
          {title}
          {kind === "clear" && option}
        </div>
        {kind !== "clear" && option}
      </>
    );
  }

  return createPortal(
    <section aria-label={t`Search suggestions`}>
      {" "}
      <div
        ref={list}
        id={id}
        role="listbox"
        tabIndex={-1}
        aria-label={t`Search suggestions`}
        className={styles.suggestions}
        onMouseDown={(event) => event.preventDefault()}
      >
        {suggestions.map((suggestion, index) => (
          <Fragment key={suggestion.kind === "channels" ? suggestion.channel.id : suggestion.kind + suggestion.text}>
            {renderRow(suggestion, index)}
          </Fragment>
        ))}
      </div>
    </section>,
    overlayRoot,
  );
});
