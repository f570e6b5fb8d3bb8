import { QuickSwitcherStore } from "./QuickSwitcherStore";
import { selectQuickSwitcherResult } from "./selectQuickSwitcherResult";

export const hideQuickSwitcher = () => QuickSwitcherStore.hide();

export const searchQuickSwitcher = (query: string) => QuickSwitcherStore.search(query);

/** Selects the next row below or above `from`, by default the selected row. From -1, "down" selects the first row. */
export const selectNextQuickSwitcherResult = (direction: "down" | "up", from?: number) =>
  QuickSwitcherStore.select(QuickSwitcherStore.findNextSelectableIndex(direction, from));

export async function confirmQuickSwitcherSelection(): Promise<void> {
  const result = QuickSwitcherStore.getSelectedResult();
  if (result) await selectQuickSwitcherResult(result);
}
