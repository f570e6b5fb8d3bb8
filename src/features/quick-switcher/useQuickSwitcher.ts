import { type ComponentProps, type KeyboardEvent, useId, useRef } from "react";
import { isComposing } from "@/uikit/keybinds/isComposing";
import {
  confirmQuickSwitcherSelection,
  searchQuickSwitcher,
  selectNextQuickSwitcherResult,
} from "./QuickSwitcherActionCreators";
import { QuickSwitcherStore } from "./QuickSwitcherStore";

const KEYS: Readonly<Record<string, () => void>> = {
  ArrowDown: () => selectNextQuickSwitcherResult("down"),
  ArrowUp: () => selectNextQuickSwitcherResult("up"),
  Home: () => selectNextQuickSwitcherResult("down", -1),
  End: () => selectNextQuickSwitcherResult("up", Number.POSITIVE_INFINITY),
  Enter: () => void confirmQuickSwitcherSelection(),
};

function handleKeyDown(event: KeyboardEvent): void {
  const act = KEYS[event.key];
  // Keys that finish a composed word or select text belong to the field.
  if (!act || isComposing(event.nativeEvent) || event.shiftKey) return;
  event.preventDefault();
  act();
}

export const rowIdOf = (listId: string, index: number) => `${listId}-${index}`;

/** Returns the props of the search field and the list. The focus stays in the field, whose keys move the selection. */
export function useQuickSwitcher() {
  const listId = useId();
  const { isOpen, query, results, selectedIndex } = QuickSwitcherStore;
  // While the switcher fades out, it keeps showing its last results.
  const last = useRef({ query, results, selectedIndex });
  if (isOpen) last.current = { query, results, selectedIndex };
  const shown = last.current;
  const hasResults = shown.results.length > 0;

  const inputProps = {
    role: "combobox",
    "aria-autocomplete": "list",
    "aria-expanded": hasResults,
    "aria-controls": hasResults ? listId : undefined,
    "aria-activedescendant": hasResults ? rowIdOf(listId, shown.selectedIndex) : undefined,
    autoComplete: "off",
    autoCapitalize: "none",
    spellCheck: false,
    value: shown.query,
    onChange: (event) => searchQuickSwitcher(event.target.value),
    onKeyDown: handleKeyDown,
  } satisfies ComponentProps<"input">;
  return { inputProps, listProps: { id: listId, ...shown } };
}
