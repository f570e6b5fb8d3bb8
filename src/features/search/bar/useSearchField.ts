import type { FocusEvent, KeyboardEvent, RefObject } from "react";
import { useState } from "react";
import { flushSync } from "react-dom";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { ChannelSearchStore } from "@/stores/search/ChannelSearchStore";
import { SearchHistoryStore } from "@/stores/search/SearchHistoryStore";
import type { SearchHints } from "@/stores/search/searchParams";
import { KeyboardModeStore } from "@/uikit/focus/KeyboardModeStore";
import { isComposing } from "@/uikit/keybinds/isComposing";
import { useEscape } from "@/uikit/layers/useEscape";
import { useUserMatches } from "../useUserMatches";
import type { SearchSuggestion } from "./findSuggestions";
import { findSuggestions, readOperator } from "./findSuggestions";
import { submitSearch } from "./submitSearch";

const MAX_USERS = 25;

/** The name before the caret goes on over a blank, for as long as it is somebody's. */
const NAME_WITH_BLANKS = /(?:^|\s)(-?(?:from|mentions):[^\s":#][^":#]*\s[^":#]*)$/;

const MOVES: Record<string, (index: number, length: number) => number> = {
  ArrowDown: (index, length) => (index + 1) % length,
  ArrowUp: (index, length) => (Math.max(index, 0) - 1 + length) % length,
  Home: () => 0,
  End: (_, length) => length - 1,
};

/** By Tab, the whole page would come first. The first result's "Jump" gets the focus, or the panel that has none. */
function enterResults(): void {
  const panel = document.querySelector<HTMLElement>("[data-search-results]");
  const jump = panel?.querySelector<HTMLElement>("[data-message-card] > :last-child button");
  (jump ?? panel)?.focus();
  // Otherwise the next Tab would lead to the composer.
  KeyboardModeStore.enterKeyboardMode(false);
}

function getHints(suggestion: SearchSuggestion): Partial<SearchHints> | undefined {
  if (suggestion.kind === "users") return { usersByTag: { [suggestion.user.tag]: suggestion.user.id } };
  if (suggestion.kind === "channels") {
    return { channelsByName: { [getChannelDisplayName(suggestion.channel)]: suggestion.channel.id } };
  }
  return suggestion.kind === "history" ? suggestion.hints : undefined;
}

/** The search field's suggestions and keys. For use in an observer. */
export function useSearchField(channel: ChannelRecord, input: RefObject<HTMLInputElement | null>) {
  const context = ChannelSearchStore.getContext(channel);
  const text = context.searchQuery;
  const [isOpen, setIsOpen] = useState(false);
  const [caret, setCaret] = useState(0);
  /** The row chosen with the arrow keys. */
  const [movedTo, setMovedTo] = useState(-1);

  const head = text.slice(0, caret);
  const lastWord = head.split(/\s/).at(-1)!;
  const nameWithBlanks = NAME_WITH_BLANKS.exec(head)?.[1];
  const asked = isOpen ? readOperator(channel, nameWithBlanks ?? lastWord) : undefined;
  // "@me" and "everyone" are complete values, which a loosely matching name must not replace.
  const isName = asked?.takes === "users" && !/^(@me|everyone|here)$/i.test(asked.typed);
  const users = useUserMatches(channel, context.scope, isName ? asked.typed : null, MAX_USERS);
  const word = nameWithBlanks && users.length > 0 ? nameWithBlanks : lastWord;
  const operator = isOpen ? readOperator(channel, word) : undefined;
  const suggestions = isOpen ? findSuggestions(channel, word, users) : [];
  const picksFirst =
    suggestions[0]?.kind === "users" ||
    suggestions[0]?.kind === "channels" ||
    // A value that is only begun means nothing.
    (suggestions[0]?.kind === "values" && operator?.typed);
  const selected = suggestions[movedTo] ? movedTo : picksFirst ? 0 : -1;

  function change(next: string, position: number) {
    context.setSearchInput(next);
    setCaret(position);
    setMovedTo(-1);
    setIsOpen(true);
  }

  const suggest = () => change(text, text.length);

  function submit() {
    setIsOpen(false);
    setMovedTo(-1);
    submitSearch(channel);
  }

  function choose(suggestion: SearchSuggestion) {
    if (suggestion.kind === "clear") {
      setMovedTo(-1);
      return SearchHistoryStore.clear(channel.id);
    }
    const hints = getHints(suggestion);
    context.hints = {
      usersByTag: { ...context.hints.usersByTag, ...hints?.usersByTag },
      channelsByName: { ...context.hints.channelsByName, ...hints?.channelsByName },
    };
    const isRecent = suggestion.kind === "history";
    const isOperator = suggestion.kind === "filters";
    const head = isRecent
      ? suggestion.text
      : `${text.slice(0, caret - word.length)}${suggestion.text}${isOperator ? "" : " "}`;
    flushSync(() => change(isRecent ? head : head + text.slice(caret), head.length));
    input.current?.setSelectionRange(head.length, head.length);
    if (!isOperator) submit();
  }

  function handleEscape() {
    if (text.trim()) return change("", 0);
    setIsOpen(false);
    if (context.isSearchActive) context.closeSearch();
    else input.current?.blur();
  }
  useEscape(() => input.current !== null && input.current === document.activeElement, handleEscape);

  function handleKeyDown(event: KeyboardEvent<HTMLInputElement>) {
    if (isComposing(event.nativeEvent)) return;
    const { key } = event;
    const hasModifier = event.shiftKey || event.altKey || event.ctrlKey || event.metaKey;
    const move = suggestions.length > 0 && !hasModifier && MOVES[key];
    const picked = suggestions[selected];
    const lacksValue = suggestions.length > 0 && operator?.typed === "";
    if (move) setMovedTo(move(selected, suggestions.length));
    else if (picked && (key === "Enter" || (key === "Tab" && !hasModifier))) choose(picked);
    else if (key === "ArrowDown" && !hasModifier && context.isSearchActive) enterResults();
    else if (key !== "Enter") return;
    else if (!lacksValue) submit();
    event.preventDefault();
  }

  const inputProps = {
    value: text,
    onChange: ({ target }: { target: HTMLInputElement }) =>
      change(target.value, target.selectionStart ?? target.value.length),
    onKeyDown: handleKeyDown,
    onClick: () => change(text, input.current?.selectionStart ?? text.length),
    onFocus() {
      // After a search the suggestions stay closed, so that they don't cover the results.
      if (!text || KeyboardModeStore.keyboardModeEnabled) suggest();
    },
    onBlur({ relatedTarget }: FocusEvent) {
      setIsOpen(false);
      // Without the results, a press on one of them would meet nothing.
      const isForResults = relatedTarget?.closest("[data-search-results]");
      if (context.isSearchActive && !text.trim() && !isForResults) context.closeSearch();
    },
  };
  return { context, suggestions, selected, choose, suggest, submit, inputProps };
}
