/** Groups the tabs by category, in the order of their first tabs. */
export function groupTabs<Tab extends { category: string }>(tabs: readonly Tab[]): [category: string, tabs: Tab[]][] {
  return [...Map.groupBy(tabs, ({ category }) => category)];
}
