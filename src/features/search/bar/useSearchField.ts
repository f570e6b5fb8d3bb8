import type { ChangeEvent, FocusEvent, KeyboardEvent, RefObject } from "react";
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

/** A user's name with spaces, before the caret. Only used while it matches a user. */
const NAME_WITH_BLANKS = /(?:^|\s)(-?(?:from|mentions):[^\s":#][^":#]*\s[^":#]*)$/;

const MOVES: Record<string, (index: number, length: number) => number> = {
  ArrowDown: (index, length) => (index + 1) % length,
  ArrowUp: (index, length) => (Math.max(index, 0) - 1 + length) % length,
  Home: () => 0,
  End: (_, length) => length - 1,
};

/**
 * Focuses the first result's "Jump" button, or the panel if there are no results. With Tab, the user would have to pass
 * the whole page first.
 */
function focusResults(): void {
  const panel = document.querySelector<HTMLElement>("[data-search-results]");
  const jump = panel?.querySelector<HTMLElement>("[data-message-card] > :last-child button");
  (jump ?? panel)?.focus();
  // Without keyboard mode, the next Tab would lead to the composer.
  KeyboardModeStore.enterKeyboardMode(false);
}

function getHints(suggestion: SearchSuggestion): Partial<SearchHints> | undefined {
  if (suggestion.kind === "users") return { usersByTag: { [suggestion.user.tag]: suggestion.user.id } };
  if (suggestion.kind === "channels") {
    return { channelsByName: { [getChannelDisplayName(suggestion.channel)]: suggestion.channel.id } };
  }
  return suggestion.kind === "history" ? suggestion.hints : undefined;
}

/** Returns the search field's suggestions, actions and input props. For observer components. */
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
  const lookupOperator = isOpen ? readOperator(channel, nameWithBlanks ?? lastWord) : undefined;
  // "@me" and "everyone" are complete values, which a loosely matching name must not replace.
  const isName = lookupOperator?.suggestedValues === "users" && !/^(@me|everyone|here)$/i.test(lookupOperator.typed);
  const users = useUserMatches(channel, context.scope, isName ? lookupOperator.typed : null, MAX_USERS);
  const word = nameWithBlanks && users.length > 0 ? nameWithBlanks : lastWord;
  const operator = isOpen ? readOperator(channel, word) : undefined;
  const suggestions = isOpen ? findSuggestions(channel, word, users) : [];
  const picksFirst =
    suggestions[0]?.kind === "users" ||
    suggestions[0]?.kind === "channels" ||
    // A partly typed value isn't valid, so Enter completes it.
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
    else if (key === "ArrowDown" && !hasModifier && context.isSearchActive) focusResults();
    else if (key !== "Enter") return;
    else if (!lacksValue) submit();
    event.preventDefault();
  }

  const inputProps = {
    value: text,
    onChange({ target, nativeEvent }: ChangeEvent<HTMLInputElement>) {
      const position = target.selectionStart ?? target.value.length;
      // Until a Japanese word is confirmed, the caret may be before it. Confirming it changes no text.
      const isBeforeWord = (nativeEvent as InputEvent).isComposing;
      change(target.value, position + (isBeforeWord ? /^\S*/.exec(target.value.slice(position))![0].length : 0));
    },
    onKeyDown: handleKeyDown,
    onClick: () => change(text, input.current?.selectionStart ?? text.length),
    onFocus() {
      // After a search the suggestions stay closed, so that they don't cover the results.
      if (!text || KeyboardModeStore.keyboardModeEnabled) suggest();
    },
    onBlur({ relatedTarget }: FocusEvent) {
      setIsOpen(false);
      // If the user presses one of the results, the results must stay open until the press has taken effect.
      const isForResults = relatedTarget?.closest("[data-search-results]");
      if (context.isSearchActive && !text.trim() && !isForResults) context.closeSearch();
    },
  };
  return { context, suggestions, selected, choose, suggest, submit, inputProps };
}
