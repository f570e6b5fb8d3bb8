import { t } from "@lingui/core/macro";
import { MagnifyingGlassIcon } from "@phosphor-icons/react/dist/csr/MagnifyingGlass";
import { XIcon } from "@phosphor-icons/react/dist/csr/X";
import { observer } from "mobx-react-lite";
import type { MouseEvent } from "react";
import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from "react";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { classes } from "@/uikit/styles/classes";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import { ComponentDispatch } from "@/uikit/util/ComponentDispatch";
import { openOptionMenu } from "../openOptionMenu";
import { findOption, getSearchScopeOptions } from "../searchOptions";
import styles from "./MessageSearchBar.module.css";
import { SearchSuggestions } from "./SearchSuggestions";
import { useSearchField } from "./useSearchField";

interface MessageSearchBarProps {
  channel: ChannelRecord;
  /** What the user did in the plain field that was shown while this component loaded. Read once, on mounting. */
  pending?: "focus" | "submit";
}

/** The search field of the channel header. */
export const MessageSearchBar = observer(function MessageSearchBar({ channel, pending }: MessageSearchBarProps) {
  const input = useRef<HTMLInputElement>(null);
  const [field, setField] = useState<HTMLElement | null>(null);
  const { context, suggestions, selected, choose, suggest, submit, inputProps } = useSearchField(channel, input);
  const options = getSearchScopeOptions(channel);
  const scope = findOption(options, context.scope);
  const scopeLabel = t`Search scope: ${{ scope: scope.label }}`;
  const listId = `message-search-listbox-${channel.id}`;
  const isExpanded = suggestions.length > 0;

  const focus = useEffectEvent(() => {
    const end = input.current?.value.length ?? 0;
    input.current?.focus();
    input.current?.setSelectionRange(end, end);
  });
  const applyPendingAction = useEffectEvent(() => {
    if (!pending) return;
    focus();
    if (pending === "submit") submit();
    else suggest();
  });
  // Selects the text, so that typing replaces the last query.
  useEffect(() => ComponentDispatch.subscribe("MESSAGE_SEARCH_OPEN", () => input.current?.select()), []);
  useLayoutEffect(() => applyPendingAction(), []);

  function openScopes(event: MouseEvent) {
    openOptionMenu(event, {
      title: t`Search in`,
      options,
      selected: scope.value,
      onSelect(next) {
        context.setScope(next);
        // Repeats an open search in the new scope.
        if (context.isSearchActive) submit();
      },
    });
  }

  function clear() {
    context.closeSearch();
    input.current?.focus();
  }

  return (
    <search ref={setField} className={styles.field}>
      <Tooltip text={scopeLabel} position="bottom">
        <button
          type="button"
          aria-label={scopeLabel}
          aria-haspopup="menu"
          className={classes(styles.button, styles.scope)}
          onClick={openScopes}
        >
          <MagnifyingGlassIcon size={16} weight="bold" />
          <scope.icon size={12} weight="bold" />
        </button>
      </Tooltip>
      <input
        {...inputProps}
        ref={input}
        role="combobox"
        dir="auto"
        className={styles.input}
        placeholder={t`Search messages`}
        aria-label={t`Search messages`}
        aria-autocomplete="list"
        aria-expanded={isExpanded}
        aria-controls={isExpanded ? listId : undefined}
        aria-activedescendant={selected >= 0 ? `${listId}-opt-${selected}` : undefined}
        autoComplete="off"
        spellCheck={false}
        data-focus-ring="off"
      />
      {context.searchQuery && (
        <button
          type="button"
          aria-label={t`Clear search`}
          className={styles.button}
          onMouseDown={(event) => event.preventDefault()}
          onClick={clear}
        >
          <XIcon size={14} weight="bold" />
        </button>
      )}
      {isExpanded && (
        <SearchSuggestions
          id={listId}
          anchor={field}
          channel={channel}
          suggestions={suggestions}
          selected={selected}
          onChoose={choose}
        />
      )}
    </search>
  );
});
