import { QuickSwitcherStore } from "./QuickSwitcherStore";
import { selectQuickSwitcherResult } from "./selectQuickSwitcherResult";

export const hideQuickSwitcher = () => QuickSwitcherStore.hide();

export const searchQuickSwitcher = (query: string) => QuickSwitcherStore.search(query);

/** From the selected row on, or from a place before or behind the list to reach its ends. */
export const selectNextQuickSwitcherResult = (direction: "down" | "up", from?: number) =>
  QuickSwitcherStore.select(QuickSwitcherStore.findNextSelectableIndex(direction, from));

export async function confirmQuickSwitcherSelection(): Promise<void> {
  const result = QuickSwitcherStore.getSelectedResult();
  if (result) await selectQuickSwitcherResult(result);
}
