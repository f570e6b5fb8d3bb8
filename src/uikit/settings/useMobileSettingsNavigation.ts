import { useState } from "react";

interface SettingsView<Tab> {
  tab: Tab;
  title: string;
}

/** Which tabs lie over the list of settings on a phone, and to which side the last step went. */
export function useMobileSettingsNavigation<Tab>(initialView?: SettingsView<Tab>) {
  const [{ stack, direction }, setState] = useState<{
    stack: readonly SettingsView<Tab>[];
    direction: "forward" | "backward";
  }>({ stack: initialView ? [initialView] : [], direction: "forward" });

  return {
    navigationStack: stack,
    direction,
    currentView: stack.at(-1),
    isRootView: stack.length === 0,
    navigateTo: (tab: Tab, title: string) => setState({ stack: [...stack, { tab, title }], direction: "forward" }),
    navigateBack() {
      if (stack.length > 0) setState({ stack: stack.slice(0, -1), direction: "backward" });
    },
    resetToRoot: () => setState({ stack: [], direction: "backward" }),
  };
}
